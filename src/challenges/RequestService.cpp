#include "challenges/RequestService.h"

#include "challenges/RequirementType.h"
#include "data/AppDataService.h"
#include "data/db/Request.h"
#include "data/db/RequestRequirement.h"
#include "data/sqlite/ISQLiteConnection.h"
#include "shell/ServiceManager.h"

using Tovani::KIV::DB::RequestRequirement;

namespace {

auto Rows(int requestId, RequirementType type) {
  return ServiceManager::Instance().AppDataService->Connection->Query<RequestRequirement>(
      "Select * from request_requirement where request_id = ? and requirement_type = ?", requestId, type);
}

}  // namespace

RequestService::Requirements RequestService::GetRequestRequirementListByRequestId(int requestId) const {
  return Rows(requestId, RequirementType::Requirement);
}
RequestService::Requirements RequestService::GetRequestBonusListByRequestId(int requestId) const {
  return Rows(requestId, RequirementType::Bonus);
}
RequestService::Requirements RequestService::GetRequestRestrictionListByRequestId(int requestId) const {
  return Rows(requestId, RequirementType::Restriction);
}

std::shared_ptr<RequestInfo> RequestService::CreateRequestInfo(const Tovani::KIV::DB::Request& request, RequestStatus status,
                                                               bool notifyUpdate) {
  auto info = std::make_shared<RequestInfo>(RequestInfo{request.RequestId, status});
  if (notifyUpdate) OnPropertyChanged<&RequestService::RequestListChanged>();
  return info;
}
