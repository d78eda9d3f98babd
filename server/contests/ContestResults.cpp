#include "server/contests/ContestResults.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "base/Format.h"
#include "base/Json.h"
#include "server/GameServer.h"
#include "server/Tables.h"
#include "server/contests/Contests.h"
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

// Wins less losses of each look.
std::map<int, int> VotesIn(int contest, World& world) {
  constexpr auto count = "select look, sum(votes) from (select winner as look, count(*) as votes from contest_votes where contest_id = ? "
                         "group by winner union all select loser, -count(*) from contest_votes where contest_id = ? group by loser) "
                         "group by look";
  std::map<int, int> votes;
  for (const auto& row : world.Memory.Query(count, contest, contest))
    votes[int(std::get<std::int64_t>(row[0]))] = int(std::get<std::int64_t>(row[1]));
  return votes;
}

// The jury decides most of it, and the public the rest.
constexpr int JurysShare = 65, PublicsShare = 30;
int Standing(int mark, int liked) { return mark * JurysShare / 100 + liked * 10; }

// Nobody can vote for a player's look, so a lot says how it is liked: the same for all that she enters in a contest.
int Standing(const ContestEntry& entry, int mark) {
  return Standing(mark, int(Lot(entry.contest_id, entry.player_id) % (PublicsShare + 1)));
}

int MarkOf(const ContestEntry& entry, const ContestTemplate& contest, const World& world) {
  ContestEntityEquipmentMeta worn;
  JsonText(entry.outfit).Root().Read(worn);
  return world.Jury.Judge(worn.EquippedProducts, contest);
}

// The guests are the ten that lead more than a thousand others, most of whose looks are nearly as good.
int RankOf(const ContestEntry& entry, const RunningContest& contest, int entrants, World& world) {
  constexpr auto better = "select count(*) from contest_standings where contest_id = ? and standing > ?";
  const int standing = Standing(entry, MarkOf(entry, *contest.Template, world));
  const auto guests = GuestLooks(contest, world);
  const auto before = std::ranges::count_if(guests, [&](const GuestLook& guest) { return guest.Standing > standing; });
  const int players = world.Memory.ExecuteScalar<int>(better, entry.contest_id, standing);
  int rank = 1 + int(before) + players;
  if (!guests.empty() && before == std::ssize(guests))
    rank += int((entrants - rank) * (1 - std::pow(double(standing) / guests.back().Standing, 3)));
  return std::min(rank, entrants);
}

}  // namespace

std::string PhotoPath(const ContestEntry& entry) { return "Contest/entries/" + entry.PhotoName(); }

void Judge(const ContestEntry& entry, World& world) {
  const auto contest = ContestCalendar(world.Templates.In(""), DateTime::Now(), ContestsBeganAt(world)).Find(entry.contest_id);
  if (!contest) return;
  ContestStanding row;
  row.record_id = entry.record_id, row.contest_id = entry.contest_id;
  row.standing = Standing(entry, MarkOf(entry, *contest->Template, world));
  world.Memory.Insert(row, "or replace");
}

ContestEntityInfo Describe(const ContestEntry& entry, const RunningContest& contest, World& world) {
  ContestEntityInfo info = EntryIn(contest);
  info.record_id = entry.record_id;
  info.user_id = entry.player_id;
  info.user_name = entry.player_name;
  info.image_path = PhotoPath(entry);
  info.submitted_count = entry.looks;
  JsonText(entry.outfit).Root().Read(info.equipment_meta);
  if (contest.Status == ContestStatus::FINISHED)
    SetRank(info, world.Settings.Rank > 0 ? world.Settings.Rank : RankOf(entry, contest, info.total_user_count, world));
  return info;
}

std::vector<GuestLook> GuestLooks(const RunningContest& running, World& world) {
  const int contest = running.Contest.ContestId;
  auto votes = VotesIn(contest, world);
  std::vector<GuestLook> looks;
  for (const auto& look : running.Template->Looks) {
    const Guest guest = GuestWith(look.Guest);
    const std::string photo = Format("Images/Contest/{0}.jpg", look.Id);
    const int liked = PublicsShare + int(Lot(contest, look.Id) % 6) + votes[look.Id];
    const int standing = std::clamp(Standing(world.Jury.Judge(look.Outfit, *running.Template), liked), 0, 1000);
    looks.push_back({standing, {look.Id, photo, {look.Outfit}, "0", guest.Name, guest.Id}});
  }
  std::ranges::stable_sort(looks, std::greater(), &GuestLook::Standing);
  return looks;
}

std::vector<ContestEntityInfo> TopTen(const RunningContest& contest, World& world) {
  constexpr std::size_t Places = 10;
  constexpr auto players = "select * from contest_entries where record_id in (select record_id from contest_standings where contest_id = ? "
                           "order by standing desc limit 10)";
  std::multimap<int, ContestEntityInfo> best;  // by rank
  for (const auto& entry : world.Memory.Query<ContestEntry>(players, contest.Contest.ContestId)) {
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
