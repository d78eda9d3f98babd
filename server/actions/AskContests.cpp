#include <algorithm>

#include "base/Contains.h"
#include "messages/Contests.h"
#include "server/GameServer.h"
#include "server/Tables.h"
#include "server/actions/Actions.h"
#include "server/contests/ContestResults.h"
#include "server/contests/Contests.h"

namespace {

using Tovani::KIV::DB::Stored::Contest;

std::vector<Contest> Shown(const std::vector<RunningContest>& contests) {
  std::vector<Contest> shown;
  for (const RunningContest& running : contests) shown.push_back(running.Contest);
  return shown;
}

template <class Request, class Items>
Answer Listed(const Items& items) { return JsonAnswer(std::map<std::string_view, Items>{{Request::List, items}}); }

template <class Request>
Answer WithStatus(const Call& call, World& world, std::initializer_list<ContestStatus> statuses) {
  auto contests = Contests(call, world).Recent();
  std::erase_if(contests, [&](const RunningContest& running) { return !Contains(statuses, running.Status); });
  return Listed<Request>(Shown(contests));
}

constexpr std::size_t MostAtOnce = 1000;  // as the game asks for

std::vector<RunningContest> Named(const std::string& ids, const Contests& contests) {
  std::vector<int> numbers;
  JsonText(ids).Root().Read(numbers);
  numbers.resize(std::min(numbers.size(), MostAtOnce));
  std::vector<RunningContest> named;
  for (const int number : numbers)
    if (auto running = contests.Find(number)) named.push_back(std::move(*running));
  return named;
}

}  // namespace

Answer GetActiveContests(const Call& call, World& world) { return WithStatus<ActiveContestsRequest>(call, world, {ContestStatus::SUBMIT}); }
Answer GetUpcomingContests(const Call& call, World& world) {
  return WithStatus<UpcomingContestsRequest>(call, world, {ContestStatus::NONE});
}
Answer GetVotingContests(const Call& call, World& world) {
  return WithStatus<VotingContestsRequest>(call, world, {ContestStatus::FIRST_ROUND, ContestStatus::FINAL_ROUND});
}

Answer GetSubmittedContests(const Call& call, World& world) {
  return Listed<SubmittedContestsRequest>(Shown(Named(call.As<SubmittedContestsRequest>().contest_id, Contests(call, world))));
}

Answer GetFinishedContests(const Call& call, World& world) {
  constexpr int Most = 100;
  const auto request = call.As<FinishedContestsRequest>();
  return Listed<FinishedContestsRequest>(Shown(Contests(call, world).Finished(request.index, std::min(request.count, Most))));
}

Answer GetContestsByStatus(const Call& call, World& world) {
  const auto request = call.As<ContestsByStatusRequest>();
  auto contests = Named(request.contest_id, Contests(call, world));
  std::erase_if(contests, [&](const RunningContest& running) { return int(running.Status) != request.status_code; });
  return JsonAnswer(Shown(contests));
}

Answer GetContest(const Call& call, World& world) {
  const auto running = Contests(call, world).Find(call.As<ContestRequest>().contest_id);
  return running ? JsonAnswer(running->Contest) : Answer{.Body = "null"};
}

Answer GetContestRequirements(const Call& call, World& world) {
  const auto running = Contests(call, world).Find(call.As<ContestRequirementsRequest>().contest_id);
  return JsonAnswer(running ? running->Contest.ContestRequirementList : decltype(running->Contest.ContestRequirementList)());
}

Answer GetContestRecord(const Call& call, World& world) {
  const auto request = call.As<ContestRecordRequest>();
  const auto running = Contests(call, world).Find(request.contest_id);
  const auto entry = FindEntry(world.Memory, request.contest_id, request.device_unique_id);
  return running && entry ? JsonAnswer(Describe(*entry, *running, world)) : Answer{.Body = "null"};
}

Answer GetTopTen(const Call& call, World& world) {
  const auto running = Contests(call, world).Find(call.As<TopTenRequest>().contest_id);
  return Listed<TopTenRequest>(running ? TopTen(*running, world) : std::vector<ContestEntityInfo>());
}
