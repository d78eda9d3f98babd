#include <algorithm>
#include <random>
#include <tuple>

#include "base/Format.h"
#include "server/GameServer.h"
#include "server/PlayerAccounts.h"
#include "server/Tables.h"
#include "server/Tokens.h"
#include "server/actions/Actions.h"
#include "server/contests/ContestResults.h"
#include "server/contests/Contests.h"

namespace {

// Whoever has an account is the same everywhere. Of guests a machine could make up any number: they share its votes.
std::string Voter(const Call& call, World& world) {
  const std::string machine = AccountOf(world.Memory, call.Header("Authorization"));
  const auto player = PlayerAccounts(world.Memory, world.Tries, machine).Current();
  return player && !player->ProviderData.empty() ? player->UserId : machine;
}

// One for each pair of looks, so a vote that is sent twice counts once.
std::string Question(int contest, const std::string& voter, int one, int other) {
  const auto [lower, higher] = std::minmax(one, other);
  return Format("{0} {1} {2} {3}", contest, voter, lower, higher);
}

void Count(const VoteRequest& vote, const std::string& voter, World& world) {
  ContestVote row;
  row.question = Question(vote.contest_id, voter, vote.winner, vote.loser);
  row.contest_id = vote.contest_id, row.winner = vote.winner, row.loser = vote.loser;
  world.Memory.Insert(row, "or replace");
}

std::optional<VoteReply::Look> Standing(int record, const std::vector<GuestLook>& looks) {
  const auto look = std::ranges::find(looks, record, [](const GuestLook& look) { return look.Record.recordId; });
  if (look == looks.end()) return std::nullopt;
  return VoteReply::Look{ToText(record), ToText(100 - look->Liking()), ToText(look - looks.begin() + 1)};
}

// Two that the voter hasn't compared yet, or any two once she has compared them all.
std::pair<VoteRecord, VoteRecord> PickTwo(std::vector<GuestLook> looks, int contest, const std::string& voter, World& world) {
  std::ranges::shuffle(looks, std::random_device());
  for (const GuestLook& one : looks)
    for (const GuestLook& other : looks) {
      if (&one == &other) break;
      const std::string question = Question(contest, voter, one.Record.recordId, other.Record.recordId);
      if (world.Memory.Table<ContestVote>().Where<&ContestVote::question>(question).Count() == 0) return {one.Record, other.Record};
    }
  return {looks[0].Record, looks[1].Record};
}

}  // namespace

// Only guests' looks: nobody should vote for himself.
Answer GetVoteOptions(const Call& call, World& world) {
  VoteOptionsReply reply;
  const int contest = call.As<VoteOptionsRequest>().contest_id;
  if (const auto running = Contests(call, world).Find(contest)) {
    if (const auto looks = GuestLooks(*running, world); looks.size() >= 2)
      std::tie(reply.vote1, reply.vote2) = PickTwo(looks, contest, Voter(call, world), world);
    reply.final_round_started = running->Contest.final_round_started;
  }
  return JsonAnswer(reply);
}

Answer Vote(const Call& call, World& world) {
  const auto vote = call.As<VoteRequest>();
  const auto running = Contests(call, world).Find(vote.contest_id);
  const auto looks = running ? GuestLooks(*running, world) : std::vector<GuestLook>();
  if (vote.winner == vote.loser || !Standing(vote.winner, looks) || !Standing(vote.loser, looks)) return ErrorAnswer(400, "no such looks");
  if (!MaySpeakFor(world.Memory, call.Header("Authorization"), vote.device_unqiue_id))
    return ErrorAnswer(403, "this is somebody else's vote");
  if (running->Status != ContestStatus::FINISHED) Count(vote, Voter(call, world), world);
  const auto counted = GuestLooks(*running, world);
  return JsonAnswer(VoteReply{*Standing(vote.winner, counted), *Standing(vote.loser, counted)});
}
