#include <algorithm>

#include "base/Json.h"
#include "data/sqlite/SQLiteConnection.h"
#include "server/contests/Guests.h"

namespace {

// What others see of a player, by the names in his record.
struct Profile {
  std::string UserId, DisplayName;
  DateTime FirstLogInDate;
  int UserLevel = 1, UserXP = 0;
  int JoinedFashionChallengeCount = 0, JoinedMakeupChallengeCount = 0, JoinedDailyChallengeCount = 0;
  int BestChallengeScore = 0, BestFashionChallengeRanking = 0, BestMakeupChallengeRanking = 0;
  int AvergeChallengeScore = 0, TopScore = 0;
  struct Fields : FieldList<&Profile::UserId, &Profile::DisplayName, &Profile::FirstLogInDate, &Profile::UserLevel, &Profile::UserXP,
                            &Profile::JoinedFashionChallengeCount, &Profile::JoinedMakeupChallengeCount,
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

}  // namespace

std::string ProfileOf(const Guest& guest, const std::filesystem::path& catalogue) {
  auto lot = [&, draw = 0](int from, int to) mutable { return from + int(Lot(guest.Number, ++draw) % unsigned(to - from + 1)); };
  Profile profile{guest.Id, guest.Name};
  profile.FirstLogInDate = DateTime::Of(2025, 1, 1).AddDays(lot(0, 360));
  profile.UserLevel = lot(4, 30);
  profile.UserXP = PointsIn(profile.UserLevel, catalogue);
  profile.JoinedFashionChallengeCount = lot(3, 8) * profile.UserLevel;
  profile.JoinedMakeupChallengeCount = lot(1, 4) * profile.UserLevel;
  profile.JoinedDailyChallengeCount = lot(2, 9) * profile.UserLevel;
  profile.BestFashionChallengeRanking = lot(1, 40);
  profile.BestMakeupChallengeRanking = lot(1, 60);
  profile.BestChallengeScore = std::min(profile.BestFashionChallengeRanking, profile.BestMakeupChallengeRanking);
  profile.AvergeChallengeScore = lot(68, 88);
  profile.TopScore = profile.BestChallengeScore == 1 ? 100 : 99;
  return ToJson(profile);
}
