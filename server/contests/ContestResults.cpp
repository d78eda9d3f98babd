#include "server/contests/ContestResults.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "base/Format.h"
#include "base/Json.h"
#include "server/GameServer.h"
#include "server/Tables.h"
#include "server/contests/Guests.h"

namespace {

// So many take part that the last ones' scores go down to 50.
int EntrantsOf(int contest) { return 1200 + int(Lot(contest) % 800); }

ContestEntityInfo EntryIn(const RunningContest& running) {
  const auto& contest = running.Contest;
  ContestEntityInfo info;
  info.contest_id = contest.ContestId;
  info.contest_name = contest.Title.value_or("");
  info.ContestType = contest.ContestType.value_or("");
  info.bg_path = Format("Images/2x/Contest/fashion/{0}.etc2.pvr", contest.rerunId.value_or(""));
  info.zoom_level = contest.OptionalZoomLevel;
  info.vote_ends_date = contest.ResultDate();
  info.total_user_count = EntrantsOf(contest.ContestId);
  return info;
}

void SetRank(ContestEntityInfo& info, int rank) {
  info.rank = ToText(rank);
  info.score = ToText(std::round(1000 - 500. * (rank - 1) / info.total_user_count) / 10);
}

ContestEntityInfo Describe(const GuestLook& look, int rank, const RunningContest& contest) {
  ContestEntityInfo info = EntryIn(contest);
  info.record_id = look.Record.recordId;
  info.user_id = look.Record.userDeviceId;
  info.user_name = look.Record.userName;
  info.image_path = look.Record.image_path;
  info.equipment_meta = look.Record.equipment_meta;
  info.submitted_count = 1;
  SetRank(info, rank);
  return info;
}

// Wins and losses of each look.
std::map<int, int> VotesIn(int contest, World& world) {
  std::map<int, int> votes;
  const auto count = [&](const char* sql, int worth) {
    for (const auto& row : world.Memory.Query(sql, contest)) votes[int(std::get<std::int64_t>(row[0]))] += worth * int(std::get<std::int64_t>(row[1]));
  };
  count("select winner, count(*) from contest_votes where contest_id = ? group by winner", 1);
  count("select loser, count(*) from contest_votes where contest_id = ? group by loser", -1);
  return votes;
}

}  // namespace

std::string PhotoPath(const ContestEntry& entry) { return "Contest/entries/" + entry.PhotoName(); }

ContestEntityInfo Describe(const ContestEntry& entry, const RunningContest& contest, const World& world) {
  ContestEntityInfo info = EntryIn(contest);
  info.record_id = entry.record_id;
  info.user_id = entry.player_id;
  info.user_name = entry.player_name;
  info.image_path = PhotoPath(entry);
  info.submitted_count = entry.looks;
  JsonText(entry.outfit).Root().Read(info.equipment_meta);
  const int drawn = 1 + int(Lot(entry.record_id) % unsigned(info.total_user_count));
  if (contest.Status == ContestStatus::FINISHED) SetRank(info, world.Settings.Rank > 0 ? world.Settings.Rank : drawn);
  return info;
}

std::vector<GuestLook> GuestLooks(const RunningContest& running, World& world) {
  const int contest = running.Contest.ContestId;
  auto votes = VotesIn(contest, world);
  std::vector<GuestLook> looks;
  for (const auto& look : running.Template->Looks) {
    const Guest guest = GuestWith(look.Guest);
    const std::string photo = Format("Images/Contest/{0}.jpg", look.Id);
    const int liking = int(10 + Lot(contest, look.Id) % 80) + votes[look.Id];
    looks.push_back({std::clamp(liking, 0, 100), {look.Id, photo, {look.Outfit}, "0", guest.Name, guest.Id}});
  }
  std::ranges::stable_sort(looks, std::greater(), &GuestLook::Liking);
  return looks;
}

std::vector<ContestEntityInfo> TopTen(const RunningContest& contest, World& world) {
  constexpr std::size_t Places = 10;
  std::multimap<int, ContestEntityInfo> best;  // by rank
  for (const auto& entry : world.Memory.Table<ContestEntry>().Where<&ContestEntry::contest_id>(contest.Contest.ContestId).ToList()) {
    ContestEntityInfo info = Describe(*entry, contest, world);
    if (const auto rank = ParseInt(info.rank)) best.emplace(*rank, std::move(info));
  }
  int rank = 0;
  for (const GuestLook& look : GuestLooks(contest, world)) {
    while (best.contains(++rank)) {}
    best.emplace(rank, Describe(look, rank, contest));
  }
  std::vector<ContestEntityInfo> list;
  for (auto& [place, info] : best) list.push_back(std::move(info));
  list.resize(std::min(list.size(), Places));
  return list;
}
