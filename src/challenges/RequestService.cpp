#include "challenges/RequestService.h"

#include "challenges/RequirementRows.h"
#include "data/db/Request.h"
#include "data/db/RequestRequirement.h"

RequestService::Requirements RequestService::GetRequestRequirementListByRequestId(int requestId) const {
  return RequirementRows<Tovani::KIV::DB::RequestRequirement>("request", requestId, RequirementType::Requirement);
}
RequestService::Requirements RequestService::GetRequestBonusListByRequestId(int requestId) const {
  return RequirementRows<Tovani::KIV::DB::RequestRequirement>("request", requestId, RequirementType::Bonus);
}
RequestService::Requirements RequestService::GetRequestRestrictionListByRequestId(int requestId) const {
  return RequirementRows<Tovani::KIV::DB::RequestRequirement>("request", requestId, RequirementType::Restriction);
}

std::shared_ptr<RequestInfo> RequestService::CreateRequestInfo(const Tovani::KIV::DB::Request& request, RequestStatus status,
                                                               bool notifyUpdate) {
  auto info = std::make_shared<RequestInfo>(RequestInfo{.RequestId = request.RequestId, .Status = status});
  if (notifyUpdate) OnPropertyChanged<&RequestService::RequestListChanged>();
  return info;
}
