#include "rewards/daily/DailyLoginService.h"

#include <algorithm>

#include "base/Contains.h"
#include "base/Json.h"
#include "base/io/WholeFile.h"
#include "engine/files/Content.h"
#include "player/UserDataService.h"
#include "player/UserPreferenceService.h"
#include "rewards/PayOut.h"
#include "rewards/RewardManager.h"
#include "rewards/Worth.h"
#include "rewards/daily/DailyLoginTables.h"
#include "shell/EventFiles.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "shell/TimeManager.h"
#include "startup/StartContent.h"

// Each player has a calendar of her own.
static const StartContent calendar("DownloadDailyLogin", 8, 50, [](auto done) {
  Service<DailyLoginService>() = std::make_shared<DailyLoginService>();
  Service<DailyLoginService>()->DownloadJson(done);
});

namespace {

constexpr std::string_view LastDayHere = "last_day_here";

int Version() {
  using Tag = FirebaseRemoteConfigService::Tag;
  return EventFiles::Version(Tag::DAILY_LOGIN_VERSION, Tag::DAILY_LOGIN_DEVELOPMENT_VERSION, GameManager::UseDevelopmentAppDb);
}

// Comes with the game, for a file that names none.
struct OwnCalendar {
  DailyLogin default_daily_login;
  struct Fields : FieldList<&OwnCalendar::default_daily_login> {};

  static DailyLogin Read() {
    OwnCalendar own;
    JsonText(ReadWholeFile(ContentFile("daily_login.json")).value_or("")).Root().Read(own);
    return own.default_daily_login;
  }
};

RewardData RewardOf(const DailyLoginRewardSet& set) { return {RewardManager::GetRewardType(set.type), set.amount, set.productId}; }

// Ids that name no set are left out.
std::vector<RewardData> RewardsOf(const DailyLogin& calendar, const std::vector<int>& ids) {
  std::vector<RewardData> rewards;
  for (const int id : ids) {
    const auto set = std::ranges::find(calendar.dailyLoginRewardSet, id, &DailyLoginRewardSet::id);
    if (set != calendar.dailyLoginRewardSet.end()) rewards.push_back(RewardOf(*set));
  }
  return rewards;
}

// A piece comes once. When its day is there again, she gets what else it pays, and the buttons that a second sample is worth.
void LeaveOutWhatIsHers(std::vector<RewardData>& gifts) {
  if (!std::ranges::all_of(gifts, IsHers)) std::erase_if(gifts, IsHers);
  const auto samples = Player().UserStickerData().StickersOwned;
  for (RewardData& gift : gifts)
    if (gift.RewardType == RewardType::Sticker && Contains(samples, gift.ContentId))
      gift = {RewardType::StickerPoint, gift.Amount};
}

int Next(int day, int days) { return (day + 1) % days; }

}  // namespace

int DailyLoginService::DayDiff(DateTime from, DateTime to) {
  if (from > to) return LogError("from must not be after to"), -1;
  return (to.Date() - from.Date()).Days();
}

int DailyLoginService::DaysSinceLastGift(DateTime now) const {
  const int days = DayDiff(Player().LastCollectDailyLoginDate(), now);
  if (days < 2) return days;
  const auto lastHere = DateTime::Parse(Service<UserPreferenceService>()->GetString(LastDayHere)).value_or(DateTime::Min());
  return std::clamp((now.Date() - lastHere.Date()).Days(), 1, days);
}

// Whoever plays past midnight is there on the next day, too. A missed day stays missed until the next gift, however often she starts.
void DailyLoginService::NoteDay() {
  const DateTime now = TimeManager::Instance()->CurrentTime(), today = now.Date();
  if (std::exchange(today_, today) == today || DaysSinceLastGift(now) > 1) return;
  Service<UserPreferenceService>()->SetString(LastDayHere, today.ToIso());
}

void DailyLoginService::DownloadJson(std::function<void()> done) {
  const int version = Version();
  if (version < 1) return done();
  thisLoginTime_ = TimeManager::Instance()->CurrentTime();
  LastLoginDayDiff = DaysSinceLastGift(thisLoginTime_);
  GameManager::Instance()->AddOnGameTick<&DailyLoginService::NoteDay>(this);
  EventFiles::Fetch<DailyLoginTables>("DailyLogin", version, [self = Ref(this), done = std::move(done)](const auto& tables) {
    if (self && tables) self->Setup(tables->File.daily_login);
    done();
  });
}

void DailyLoginService::Setup(const DailyLogin& named) {
  const DailyLogin calendar = named.dailyLoginRewardSet.empty() ? OwnCalendar::Read() : named;
  const std::vector<int> ids[] = {{calendar.day1SetId}, {calendar.day2SetId}, {calendar.day3SetId}, {calendar.day4SetId},
                                  {calendar.day5SetId}, {calendar.day6SetId}, calendar.day7SetId};
  std::ranges::transform(ids, days_.begin(), [&](const auto& day) { return RewardsOf(calendar, day); });
  milestones_ = {{8, RewardsOf(calendar, calendar.totalDay8SetId)}, {15, RewardsOf(calendar, calendar.totalDay15SetId)},
                 {22, RewardsOf(calendar, calendar.totalDay22SetId)}, {30, RewardsOf(calendar, calendar.totalDay30SetId)}};
  banner_ = calendar.banner;
  const bool isWhole = std::ranges::none_of(days_, &std::vector<RewardData>::empty) && days_.back().size() > 1;
  if (!isWhole) LogError("A day of the calendar pays nothing");
  ShowDailyLoginPanel = isWhole && LastLoginDayDiff > 0;
  for (int day = Today(); day <= DaysOfStreak; ++day) LeaveOutWhatIsHers(days_.at(std::size_t(day - 1)));
  for (auto& [day, gifts] : milestones_) LeaveOutWhatIsHers(gifts);
}

const std::vector<RewardData>& DailyLoginService::DayReward(int day) const { return days_.at(std::size_t(day - 1)); }

const std::vector<RewardData>& DailyLoginService::TotalDayReward(int day) const {
  static const std::vector<RewardData> none;
  const auto found = milestones_.find(day);
  return found == milestones_.end() ? none : found->second;
}

std::string DailyLoginService::BannerImagePath() const { return Format("Images/2x/Others/{0}.etc2.pvr", banner_); }

int DailyLoginService::CollectedDays() const { return LastLoginDayDiff > 1 ? 0 : Player().ContinuousDailyLoginDay() % DaysOfStreak; }
int DailyLoginService::TotalDays() const { return Player().TotalDailyLoginDay(); }

void DailyLoginService::GetRewards() {
  const int day = Today(), total = TotalDays() + 1;
  for (const RewardData& reward : DayReward(day)) PayOut(TransactionPlace::DailyLogin, {reward}, true);
  if (const auto& gifts = TotalDayReward(total); !gifts.empty()) PayOut(TransactionPlace::DailyLogin, gifts);
  UpdateDailyLoginData();
  const auto& statistics = Service<StatisticsService>();
  statistics->LogEvent(Format("dailylogin_collected_reward_day_{0}", day));
  if (milestones_.contains(total)) statistics->LogEvent(Format("dailylogin_collected_continue_day_{0}", total));
}

void DailyLoginService::UpdateDailyLoginData() {
  UserData& player = Player();
  player.SetContinuousDailyLoginDay(Next(CollectedDays(), DaysOfStreak));
  player.SetTotalDailyLoginDay(Next(TotalDays(), Milestones.back()));
  player.SetLastCollectDailyLoginDate(thisLoginTime_);
  player.Save(false);
  ShowDailyLoginPanel = false;
}

void DailyLoginService::CheatAddTotalDailyLoginDay() {
  Player().SetTotalDailyLoginDay(Next(TotalDays(), Milestones.back()));
  Player().Save(false);
}
void DailyLoginService::CheatAddContinuousDailyLoginDay() {
  Player().SetContinuousDailyLoginDay(Next(Player().ContinuousDailyLoginDay(), DaysOfStreak));
  Player().Save(false);
}
void DailyLoginService::ResetTotalDailyLoginDay() { Player().SetTotalDailyLoginDay(0), Player().Save(false); }
void DailyLoginService::ResetContinuousDailyLoginDay() { Player().SetContinuousDailyLoginDay(0), Player().Save(false); }
