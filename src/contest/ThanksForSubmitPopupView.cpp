#include "contest/ThanksForSubmitPopupView.h"

#include "contest/ContestGoalView.h"
#include "contest/SampleContest.h"
#include "data/GlobalNamingText.h"
#include "data/db/ContestGoal.h"
#include "data/db/ContestGoalInfo.h"
#include "engine/ui/LayoutType.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "shell/StatisticsService.h"
#include "ui/After.h"
#include "ui/PopupView.h"
#include "ui/Sample.h"
#include "ui/TimeLeft.h"
#include "ui/UIViewController.h"

static const Registered<ThanksForSubmitPopupView> registered;
static const Sample<ThanksForSubmitPopupView> sample([](auto& popup) { ShowSamplePhoto(*popup.RawImage); });

namespace {

constexpr float Stays = 4;       // seconds
constexpr int CountedFirst = 10;  // challenges, each a step of the statistics

void Announce(const std::shared_ptr<Tovani::KIV::DB::ContestGoal>& goal) {
  UIViewController::Instance().LoadView<PopupView>([goal](auto&, auto& popup) {
    popup.Init(goal->Title(), goal->Description(), goal->ImagePath(), PopupButtonInfo{GlobalNamingText::InUse()->Okay()}, {});
  });
}

// The goal, when the player hears of it for the first time. Whoever ended the game during an earlier thank-you may have reached it by now,
// which the lobby tells her.
std::shared_ptr<Tovani::KIV::DB::ContestGoal> NewGoal() {
  const auto goal = ContestGoalViewModel::Current();
  const auto info = goal ? goal->ContestGoalInfo() : nullptr;
  if (!info || !std::exchange(info->IsNewInfo, false)) return nullptr;
  Service<UserDataService>()->UpdateContestGoalInfo(info);
  return goal->IsFulfilled() ? nullptr : goal;
}

void AskForResultNotification() {
  UIViewController::Instance().LoadView<PopupView>([](auto&, auto& popup) {
    const auto texts = GlobalNamingText::InUse();
    const auto allow = [](PopupViewModel&) { Service<UserDataService>()->SetSetting("NOTIFICATION_RESULT_CHALLENGE", true); };
    popup.Init(texts->ResultNotificationPopupTitle(), texts->ResultNotificationPopupMsg(), "setting_notification",
               PopupButtonInfo{texts->Yes(), allow}, PopupButtonInfo{texts->No()});
  });
}

}  // namespace

std::string ThanksForSubmitPopupViewModel::Message() const {
  const std::string left = TimeLeft(resultDate_);
  return left.empty() ? "" : Format(GlobalNamingText()->TheSubmitResultReleaseDate(), left);
}

// What the player has earned for the entry comes first; then the others take their turns.
void ThanksForSubmitPopupViewModel::Close() {
  if (Tex && View) View->OnViewClosed += [](BaseView&) { GoOn(); };
  BaseViewModel::Close();
}

void ThanksForSubmitPopupViewModel::GoOn() {
  auto& player = *UserDataService();
  const auto newGoal = NewGoal();
  player.OnPropertyChanged<&UserDataService::SubmittedChallengeCount>();
  if (player.LogFirstStat(ToText(StatisticsService::FirstStat::ASK_FOR_RESULT_NOTIFICATION))) AskForResultNotification();
  if (newGoal) Announce(newGoal);
  if (const int count = player.SubmittedChallengeCount(); count <= CountedFirst) player.LogFirstStat(Format("ContestFunnel_{0}", count));
}

void ThanksForSubmitPopupView::FinishInit() {
  Follow<&ThanksForSubmitPopupViewModel::Tex>(RawImage);
  Follow<&ThanksForSubmitPopupViewModel::Message>(Value);
  Value->Owner().SetActive(!ViewModel().Message().empty());
  SoundManager::Instance()->Play(SoundTag::TutorialComplete, true);
  After(this, Stays, [this] { UIViewController::Instance().CloseView(&ViewModel(), true); });
}
