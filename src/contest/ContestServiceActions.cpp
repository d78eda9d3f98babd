// What the game server is asked about contests.
#include "base/Json.h"
#include "base/Log.h"
#include "contest/ContestService.h"
#include "data/db/Contest.h"
#include "player/UserDataService.h"
#include "shell/GameManager.h"
#include "shell/NetworkManager.h"

namespace {

using Contests = ContestService::Contests;

// The answer goes to the reader when it is one.
template <class Request, class Read>
void Ask(const Request& request, const std::string& key, Read read) {
  NetworkManager::Instance()->GetResponse(request, key, [read = std::move(read)](NetworkStatus, const std::string& text) mutable {
    const JsonText reply(text);
    if (reply.Root()) read(reply.Root());
    else LogWarning(Format("{0}: this is no answer: {1}", Request::Action, text.substr(0, 100)));
  });
}

template <class Row>
std::vector<std::shared_ptr<Row>> ReadRows(const JsonView& list) {
  std::vector<std::shared_ptr<Row>> rows;
  list.Read(rows);
  std::erase(rows, nullptr);
  return rows;
}

template <class Request>
void AskForContests(const Request& request, const std::string& key, ContestService::Then<Contests> callBack) {
  Ask(request, key, [callBack = std::move(callBack)](const JsonView& reply) {
    if constexpr (requires { Request::List; }) callBack(ReadRows<Tovani::KIV::DB::Contest>(reply[Request::List]));
    else callBack(ReadRows<Tovani::KIV::DB::Contest>(reply));
  });
}

template <class Request, class Row>
void AskForOne(const Request& request, const std::string& key, ContestService::Then<std::shared_ptr<Row>> callBack) {
  Ask(request, key, [callBack = std::move(callBack)](const JsonView& reply) {
    std::shared_ptr<Row> row;
    reply.Read(row);
    callBack(row);
  });
}

std::string PlayerId() { return Player().UserId(); }

}  // namespace

void ContestService::GetActiveContest(Then<Contests> callBack) { AskForContests(ActiveContestsRequest{}, "", std::move(callBack)); }
void ContestService::GetActionGetUpcomingContest(Then<Contests> callBack) {
  AskForContests(UpcomingContestsRequest{}, "", std::move(callBack));
}
void ContestService::GetContestListForVote(Then<Contests> callBack) { AskForContests(VotingContestsRequest{}, "", std::move(callBack)); }

void ContestService::ActionGetContest(int contestId, Then<Contest> callBack) {
  AskForOne(ContestRequest{contestId}, ToText(contestId), std::move(callBack));
}

void ContestService::ActionGetSubmittedContests(const std::vector<int>& contestIds, Then<Contests> callBack) {
  const std::string ids = ToJson(contestIds);
  AskForContests(SubmittedContestsRequest{ids}, ids, std::move(callBack));
}

void ContestService::ActionGetContestListByStatus(ContestStatus status, const std::vector<int>& contestIds, Then<Contests> callBack) {
  const std::string ids = ToJson(contestIds);
  AskForContests(ContestsByStatusRequest{ids, int(status)}, ids, std::move(callBack));
}

void ContestService::ActionGetFinishedContestList(int index, int count, Then<Contests> callBack) {
  AskForContests(FinishedContestsRequest{index, count}, Format("{0}_{1}", index, count), std::move(callBack));
}

void ContestService::GetContestRequirements(int contestId, Then<Requirements> callBack) {
  if (const auto known = requirements_.find(contestId); known != requirements_.end() && !known->second.empty())
    return callBack(known->second);
  const auto read = [this, contestId, callBack = std::move(callBack)](const JsonView& reply) {
    callBack(requirements_[contestId] = ReadRows<Tovani::KIV::DB::ContestRequirement>(reply));
  };
  Ask(ContestRequirementsRequest{contestId}, ToText(contestId), Weakly(this, read));
}

void ContestService::ActionGetRecord(int contestId, Then<std::shared_ptr<ContestEntityInfo>> callBack) {
  AskForOne(ContestRecordRequest{contestId, PlayerId()}, ToText(contestId), std::move(callBack));
}

void ContestService::ActionGetTopTen(int contestId, Then<std::vector<std::shared_ptr<ContestEntityInfo>>> callBack) {
  Ask(TopTenRequest{contestId}, ToText(contestId), [callBack = std::move(callBack)](const JsonView& reply) {
    callBack(ReadRows<ContestEntityInfo>(reply[TopTenRequest::List]));
  });
}

// Voting. A vote counts even when nobody understands what the server says to it.

void ContestService::GetVoteOptions(int contestId, Then<VoteOptionsReply> callBack, std::function<void()> onFail) {
  const auto answered = [=](NetworkStatus, const std::string& text) {
    VoteOptionsReply looks;
    if (JsonText(text).Root().Read(looks)) callBack(looks);
    else if (onFail) onFail();
  };
  NetworkManager::Instance()->GetResponse(VoteOptionsRequest{contestId}, ToText(contestId), answered);
}

void ContestService::ActionVote(int contestId, int winner, int loser, Then<VoteReply> callBack) {
  const auto answered = [callBack = std::move(callBack)](NetworkStatus, const std::string& text) {
    VoteReply reply;
    JsonText(text).Root().Read(reply);
    callBack(reply);
  };
  const VoteRequest vote{contestId, PlayerId(), winner, loser, GameManager::DebugMode};
  NetworkManager::Instance()->GetResponse(vote, ToText(contestId), answered);
}
