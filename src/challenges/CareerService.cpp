#include "challenges/CareerService.h"

#include "data/AppDataService.h"
#include "data/db/Career.h"
#include "data/db/CareerCondition.h"
#include "data/db/CareerHint.h"
#include "data/db/CareerRequirement.h"
#include "data/sqlite/ISQLiteConnection.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"

namespace DB = Tovani::KIV::DB;

namespace {

template <class Row>
auto RowsOf(int careerId) {
  return Service<AppDataService>()->Connection->Table<Row>().template Where<&Row::CareerId>(careerId).ToList();
}

}  // namespace

std::vector<std::shared_ptr<DB::CareerHint>> CareerService::GetCareerHintListByCareerId(int careerId) const {
  return RowsOf<DB::CareerHint>(careerId);
}
std::vector<std::shared_ptr<DB::CareerCondition>> CareerService::GetCareerConditionListByCareerId(int careerId) const {
  return RowsOf<DB::CareerCondition>(careerId);
}
std::vector<std::shared_ptr<DB::CareerRequirement>> CareerService::GetCareerRequirementListByCareerId(int careerId) const {
  return RowsOf<DB::CareerRequirement>(careerId);
}

std::shared_ptr<CareerInfo> CareerService::CreateCareerInfo(const DB::Career& career, CareerStatus status, bool notifyUpdate) {
  auto info = std::make_shared<CareerInfo>(CareerInfo{.CareerId = career.CareerId, .Status = status});
  Service<UserDataService>()->UpdateCareerInfo(info);
  if (notifyUpdate) OnPropertyChanged<&CareerService::CareerListChanged>();
  return info;
}
