#pragma once
#include <memory>
#include <vector>

#include "challenges/RequestInfo.h"
#include "core/NotifyProperty.h"

namespace Tovani::KIV::DB {
class Request;
class RequestRequirement;
}

// Knows the requests and what they ask of a look.
class RequestService : public NotifyPropertyBase {
  using Requirements = std::vector<std::shared_ptr<Tovani::KIV::DB::RequestRequirement>>;

 public:
  bool RequestListChanged = true;  // raised for lists that are open

  Requirements GetRequestRequirementListByRequestId(int requestId) const;
  Requirements GetRequestBonusListByRequestId(int requestId) const;
  Requirements GetRequestRestrictionListByRequestId(int requestId) const;

  // Not stored yet.
  std::shared_ptr<RequestInfo> CreateRequestInfo(const Tovani::KIV::DB::Request& request, RequestStatus status,
                                                 bool notifyUpdate);
};
