#include <algorithm>
#include <random>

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

// One for each pair of looks, so one that is sent twice counts once.
void Count(const VoteRequest& vote, const std::string& voter, World& world) {
  const auto [lower, higher] = std::minmax(vote.winner, vote.loser);
  ContestVote row;
  row.question = Format("{0} {1} {2} {3}", vote.contest_id, voter, lower, higher);
  row.contest_id = vote.contest_id, row.winner = vote.winner, row.loser = vote.loser;
  world.Memory.Insert(row, "or replace");
}

std::optional<VoteReply::Look> Standing(int record, const std::vector<GuestLook>& looks) {
  const auto look = std::ranges::find(looks, record, [](const GuestLook& look) { return look.Record.recordId; });
  if (look == looks.end()) return std::nullopt;
  return VoteReply::Look{ToText(record), ToText(100 - look->Liking()), ToText(look - looks.begin() + 1)};
}

}  // namespace

// Only guests' looks: who asks isn't known, and nobody should vote for himself.
Answer GetVoteOptions(const Call& call, World& world) {
  VoteOptionsReply reply;
  if (const auto running = Contests(call, world).Find(call.As<VoteOptionsRequest>().contest_id)) {
    auto looks = GuestLooks(*running, world);
    std::ranges::shuffle(looks, std::random_device());
    if (looks.size() >= 2) reply.vote1 = looks[0].Record, reply.vote2 = looks[1].Record;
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
