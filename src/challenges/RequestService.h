#pragma once
#include <memory>
#include <vector>

#include "challenges/RequestInfo.h"
#include "challenges/RequirementType.h"
#include "core/NotifyProperty.h"

namespace Tovani::KIV::DB {
class Request;
class RequestRequirement;
class RequestReward;
class RequestStar;
}

// Knows the requests, what they ask of a look and what that is worth. One customer comes at a time; who is next is drawn by lot.
class RequestService : public NotifyPropertyBase {
  template <class Row> using List = std::vector<std::shared_ptr<Row>>;
  using Request = Tovani::KIV::DB::Request;
  using Requirement = Tovani::KIV::DB::RequestRequirement;
  using Star = Tovani::KIV::DB::RequestStar;

 public:
  bool RequestListChanged = true;  // raised for lists that are open

  std::shared_ptr<Request> GetRequest(int requestId) const;  // none when there is no such request
  List<Requirement> GetRequestRequirementListByRequestId(int requestId) const;
  List<Requirement> GetRequestBonusListByRequestId(int requestId) const;
  List<Requirement> GetRequestRestrictionListByRequestId(int requestId) const;

  // Not stored yet.
  std::shared_ptr<RequestInfo> CreateRequestInfo(const Request& request, RequestStatus status, bool notifyUpdate);

  std::shared_ptr<Request> EnsureCurrentRequest() const;  // none when nobody asks for anything
  bool PayFee(const Request& request);                    // once for each; false when the player can't

  // A bonus may be the customer's secret until a look has it.
  bool IsHidden(const Requirement& bonus) const;
  void AddToHiddenTagFound(int requireIndex);

  int GetScore(RequirementType type) const;  // of each match; None: of a look without any default clothes
  bool CheckIfAnyDefaultItems() const;       // she has some of them on; however she stands
  std::shared_ptr<Star> GetRequestStarByScore(int score) const;  // never none
  List<Star> GetRequestStarList() const;
  List<Tovani::KIV::DB::RequestReward> GetRequestRewardListByRequestStarId(int starId) const;

  // The customer pays for her look, once, and makes room for another one.
  void Finish(const std::shared_ptr<Request>& request, const Star& star);

 private:
  std::shared_ptr<Request> GetNextRequest(int requestId) const;  // the same again when there is no other
  void UnlockNextRequest(const Request& request);
};
