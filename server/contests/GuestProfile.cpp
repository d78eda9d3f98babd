#include <algorithm>
#include <limits>
#include <map>

#include "base/Json.h"
#include "base/Parse.h"
#include "data/sqlite/SQLiteConnection.h"
#include "server/Call.h"
#include "server/GameServer.h"
#include "server/contests/ContestResults.h"
#include "server/contests/Contests.h"
#include "server/contests/Guests.h"

namespace {

// What others see of a player, by the names in his record.
struct Profile {
  std::string UserId, DisplayName, Icon;
  DateTime FirstLogInDate;
  int UserLevel = 1, UserXP = 0;
  int JoinedFashionChallengeCount = 0, JoinedMakeupChallengeCount = 0, JoinedDailyChallengeCount = 0;
  int BestChallengeScore = 0, BestFashionChallengeRanking = 0, BestMakeupChallengeRanking = 0;
  int AvergeChallengeScore = 0, TopScore = 0;
  struct Fields : FieldList<&Profile::UserId, &Profile::DisplayName, &Profile::Icon, &Profile::FirstLogInDate, &Profile::UserLevel,
                            &Profile::UserXP, &Profile::JoinedFashionChallengeCount, &Profile::JoinedMakeupChallengeCount,
                            &Profile::JoinedDailyChallengeCount, &Profile::BestChallengeScore,
                            &Profile::BestFashionChallengeRanking, &Profile::BestMakeupChallengeRanking,
                            &Profile::AvergeChallengeScore, &Profile::TopScore> {};
};

int PointsIn(int level, const std::filesystem::path& catalogue) {
  const auto file = catalogue / "app.db";
  if (!std::filesystem::exists(file)) return 0;
  constexpr auto half = "select total_xp + require_xp / 2 from level where level_id = ?";
  return SQLite::SQLiteConnection(file.string(), SQLite::ReadWrite | SQLite::FullMutex).ExecuteScalar<int>(half, level);
}

constexpr int Shown = 10;  // in the results

// Whoever has seen her among the ten best finds that rank here, or a better one.
void AddResults(Profile& profile, const Guest& guest, const Call& call, World& world) {
  for (const RunningContest& contest : Contests(call, world).Finished(0, std::numeric_limits<int>::max())) {
    if (std::ranges::count(contest.Template->Looks, guest.Number, &ContestTemplate::Look::Guest) == 0) continue;
    const auto best = TopTen(contest, world);
    const auto hers = std::ranges::find(best, guest.Id, &ContestEntityInfo::user_id);
    if (hers == best.end()) continue;
    const int rank = ParseInt(hers->rank).value_or(Shown);
    // Those of a day are about fashion, too, and look like it in the results.
    int& ofKind = contest.Contest.IsMakeupContest() ? profile.BestMakeupChallengeRanking : profile.BestFashionChallengeRanking;
    ofKind = std::min(ofKind, rank);
    profile.BestChallengeScore = std::min(profile.BestChallengeScore, rank);
  }
}

}  // namespace

// As the record has it: many of its numbers are texts.
std::string ProfileIn(const std::string& record) {
  const JsonText all(record);
  std::map<std::string_view, JsonView> shown;
  Profile::Fields::ForEach([&](auto field) {
    if (const JsonView value = all.Root()[field.Name]) shown[field.Name] = value;
  });
  return ToJson(shown);
}

std::string ProfileOf(const Guest& guest, const Call& call, World& world) {
  auto lot = [&, draw = 0](int from, int to) mutable { return from + int(Lot(guest.Number, ++draw) % unsigned(to - from + 1)); };
  Profile profile{guest.Id, guest.Name, "http://" + call.Header("Host") + "/kiv/gue/" + guest.Id + "/profile_picture/user_icon.jpg"};
  profile.FirstLogInDate = DateTime::Of(2025, 1, 1).AddDays(lot(0, 360));
  profile.UserLevel = lot(4, 30);
  profile.UserXP = PointsIn(profile.UserLevel, NewestCatalogue(world.Settings.Content));
  profile.JoinedFashionChallengeCount = lot(3, 8) * profile.UserLevel;
  profile.JoinedMakeupChallengeCount = lot(1, 4) * profile.UserLevel;
  profile.JoinedDailyChallengeCount = lot(2, 9) * profile.UserLevel;
  profile.BestFashionChallengeRanking = Shown + lot(1, 40);
  profile.BestMakeupChallengeRanking = Shown + lot(1, 60);
  profile.BestChallengeScore = std::min(profile.BestFashionChallengeRanking, profile.BestMakeupChallengeRanking);
  AddResults(profile, guest, call, world);
  profile.AvergeChallengeScore = lot(68, 88);
  profile.TopScore = profile.BestChallengeScore == 1 ? 100 : 99;
  return ToJson(profile);
}
