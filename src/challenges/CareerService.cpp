#include "challenges/CareerService.h"

#include "data/AppDataService.h"
#include "data/LookUp.h"
#include "data/db/Career.h"
#include "data/db/CareerCondition.h"
#include "data/db/CareerHint.h"
#include "data/db/CareerRequirement.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"

namespace DB = Tovani::KIV::DB;

namespace {
auto& Catalogue() { return *Service<AppDataService>()->Connection; }
}

std::vector<std::shared_ptr<DB::Career>> CareerService::GetCareerList() const { return Catalogue().Table<DB::Career>().ToList(); }
std::shared_ptr<DB::Career> CareerService::GetCareer(int careerId) const {
  return FirstBy<&DB::Career::CareerId>(Catalogue(), careerId);
}
std::vector<std::shared_ptr<DB::CareerHint>> CareerService::GetCareerHintListByCareerId(int careerId) const {
  return ListBy<&DB::CareerHint::CareerId>(Catalogue(), careerId);
}
std::vector<std::shared_ptr<DB::CareerCondition>> CareerService::GetCareerConditionListByCareerId(int careerId) const {
  return ListBy<&DB::CareerCondition::CareerId>(Catalogue(), careerId);
}
std::vector<std::shared_ptr<DB::CareerRequirement>> CareerService::GetCareerRequirementListByCareerId(int careerId) const {
  return ListBy<&DB::CareerRequirement::CareerId>(Catalogue(), careerId);
}

std::shared_ptr<CareerInfo> CareerService::CreateCareerInfo(const DB::Career& career, CareerStatus status, bool notifyUpdate) {
  auto info = std::make_shared<CareerInfo>(CareerInfo{.CareerId = career.CareerId, .Status = status});
  Service<UserDataService>()->UpdateCareerInfo(info);
  if (notifyUpdate) OnPropertyChanged<&CareerService::CareerListChanged>();
  return info;
}
