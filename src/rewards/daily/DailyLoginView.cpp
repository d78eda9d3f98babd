#include "rewards/daily/DailyLoginView.h"

#include "base/Json.h"
#include "base/Needed.h"
#include "base/io/WholeFile.h"
#include "core/extensions/ImageExtensions.h"
#include "data/AppDataService.h"
#include "data/GlobalNamingText.h"
#include "engine/files/Content.h"
#include "engine/loop/Tween.h"
#include "engine/ui/LayoutType.h"
#include "engine/ui/Theme.h"
#include "player/UserDataService.h"
#include "rewards/BuyProductCompletePopupView.h"
#include "rewards/CurrencyTool.h"
#include "rewards/daily/DailyLoginService.h"
#include "rewards/daily/DailyLoginTables.h"
#include "rewards/daily/DailyLoginTotalDayRewardPopupView.h"
#include "shell/ServiceManager.h"
#include "shell/VFXManager.h"
#include "ui/After.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

namespace {

constexpr float OpeningSeconds = 0.4f, SewingSeconds = 1, SecondsToMilestone = 0.5f;

DailyLoginService& Calendar() { return Needed(Service<DailyLoginService>().Get()); }

}  // namespace

static const Registered<DailyLoginView> registered;
static const Sample<DailyLoginView> sample([](auto&) {  // on the fourth day, and the eleventh visit, with two samples from elsewhere
  DailyLoginFile file;
  JsonText(ReadWholeFile(ContentFile("daily_login.json")).value_or("")).Root().Read(file);
  UserData& player = Player();
  player.SetContinuousDailyLoginDay(3), player.SetTotalDailyLoginDay(10), player.SetUserStickerData({{1, 2, 3, 4, 6}});
  Service<DailyLoginService>() = std::make_shared<DailyLoginService>();
  Calendar().LastLoginDayDiff = 1;
  Calendar().Setup(file.daily_login);
});
static const At<GameMoment::PlayerReturns> moment([] {
  if (Service<DailyLoginService>()->ShowDailyLoginPanel) UIViewController::Instance().LoadView<DailyLoginView>();
});

void DailyLoginViewModel::OnViewShowing() {
  BaseViewModel::OnViewShowing();
  banner_ = Calendar().BannerImagePath();
}

// A second tap, or the other button, comes too late.
void DailyLoginViewModel::OnCloseBtnClicked() {
  if (std::exchange(isCollected_, true)) return;
  Calendar().GetRewards();
  UIViewController::Instance().CloseView(this);
}

void DailyLoginViewModel::RefreshTotalDaysRewardList(int day) {
  gifts_.clear();
  for (const RewardData& gift : Calendar().TotalDayReward(day)) gifts_.push_back(std::make_shared<RewardElementViewModel>(gift));
  OnPropertyChanged<&DailyLoginViewModel::TotalDaysRewardList>();
}

void DailyLoginView::FinishInit() {
  MainTitle->SetText(GlobalNamingText()->DailyLoginTitle());
  Follow<&DailyLoginViewModel::Banner>(BannerImage, [this] { ImageExtensions::KeepWidth(*BannerImage); });
  Follow<&DailyLoginViewModel::TotalDaysRewardList>(TotalDaysRewardList);
  OnTap<&DailyLoginView::CloseBtn>([this] { ViewModel().OnCloseBtnClicked(); });
  OnTap<&DailyLoginView::ClaimBtn>([this] { ViewModel().OnCloseBtnClicked(); });
  OnTap<&DailyLoginView::CloseTotalDayRewardsPanelButton>([this] {
    TotalDayRewardsPanel->SetActive(false), CloseTotalDayRewardsPanelButton->Owner().SetActive(false);
  });
  for (std::size_t i = 0; i < DayButtons.size(); ++i) DayButtons[i]->Clicked.Connect(this, [this, i] { OnTotalDayButtonClicked(i); });
  ShowBlocks();
  MakeSeam();
  const auto& today = DailyBlock.at(std::size_t(Calendar().CollectedDays()));
  if (Calendar().LastLoginDayDiff > 0) After(this, OpeningSeconds, [this, today] { today->Fall([this, today] { OnFallen(*today); }); });
}

void DailyLoginView::ShowBlocks() {
  for (int day = 1; day <= DailyLoginService::DaysOfStreak; ++day)
    DailyBlock.at(std::size_t(day - 1))->Show(day, Calendar().DayReward(day), day <= Calendar().CollectedDays());
}

void DailyLoginView::MakeSeam() {
  stitches_ = {Stitch};
  while (stitches_.size() < std::size_t(DailyLoginService::Milestones.back()))
    stitches_.push_back(Stitch->Owner().CopyTo(*ProgressBar).Get<Image>());
  ShowSeam(float(Calendar().TotalDays()));
  ShowMilestones(Calendar().TotalDays());
}

void DailyLoginView::ShowSeam(float days) {
  for (std::size_t i = 0; i < stitches_.size(); ++i) stitches_[i]->Color = Theme::Instance().Color(float(i) < days ? "rose" : "light rose");
  const float share = days / float(stitches_.size());
  Handle->AnchorMin.x = Handle->AnchorMax.x = share;
}

void DailyLoginView::ShowMilestones(int days) {
  for (std::size_t i = 0; i < DayButtons.size(); ++i) {
    const bool isReached = days >= DailyLoginService::Milestones.at(i);
    DayTicks.at(i)->SetActive(isReached);
    DayButtons[i]->Owner().SetActive(!isReached);
  }
}

// The days that are missing count up to the visit before: the next one brings the gift.
void DailyLoginView::OnTotalDayButtonClicked(std::size_t milestone) {
  const int day = DailyLoginService::Milestones.at(milestone);
  CloseTotalDayRewardsPanelButton->Owner().SetActive(true);
  TotalDayRewardsPanel->SetActive(true);
  const int missing = day - 1 - Calendar().TotalDays();
  const auto texts = GlobalNamingText();
  TotalDayRewardsDetails->SetText(missing == 1 ? texts->Read("OneMoreVisit", "One more visit, and this is yours.")
                                               : Format(texts->DailyLoginTotalDayRewardsDetail(), missing));
  const Vec2 at = DayButtons[milestone]->Owner().UiRect().WorldRect().Center();
  TotalDayRewardsPanelArrow->AnchoredPosition.x = TotalDayRewardsPanel->UiRect().ToLocal(at).x;
  ViewModel().RefreshTotalDaysRewardList(day);
}

void DailyLoginView::OnFallen(const DailyLoginBlockView& block) {
  const auto middle = [](const ::RectTransform& rect) { const Vec2 at = rect.WorldRect().Center(); return Vec3(at.x, at.y); };
  const auto send = [this, needle = middle(*Handle), middle](const Image& image, std::function<void()> arrived) {
    const Vec3 gift = middle(image.Owner().UiRect());
    const auto fly = Weakly(this, [=] { VFXManager::Instance()->PlayMovingOverlay("shineTrail1", gift, needle, arrived); });
    VFXManager::Instance()->PlayParticleOverlay("sparkle1", gift, fly);
  };
  send(*block.CurrencyImage, Weakly(this, [this] { SewOneStitch(); }));
  if (block.ExtraCurrencyImage->Owner().ActiveSelf()) send(*block.ExtraCurrencyImage, nullptr);  // both sew the same stitch
}

void DailyLoginView::SewOneStitch() {
  const int total = Calendar().TotalDays();
  const auto sew = [this, total](float part) { ShowSeam(float(total) + part); };
  Tween::Run(this, SewingSeconds, sew).SetEase(Ease::OutQuad).OnComplete([this, total] {
    ShowMilestones(total + 1);
    After(this, SecondsToMilestone, [this, total] { AnnounceMilestone(total + 1); });
  });
}

// Only tells, of money and clothes: what it brings is paid when the screen closes.
void DailyLoginView::AnnounceMilestone(int day) {
  for (const RewardData& gift : Calendar().TotalDayReward(day)) {
    if (gift.RewardType == RewardType::Coin || gift.RewardType == RewardType::Gem || gift.RewardType == RewardType::Ticket)
      UIViewController::Instance().LoadView<DailyLoginTotalDayRewardPopupView>(
          [gift, day](auto& view, auto& popup) {
            view.Day = day;
            popup.Init(CurrencyTool::GetCurrencyType(gift.RewardType), gift.Amount);
          });
    if (gift.RewardType != RewardType::Product) continue;
    if (const auto product = Service<AppDataService>()->GetProdcutByProdcutId(gift.ContentId))
      UIViewController::Instance().LoadView<BuyProductCompletePopupView>([product](auto&, auto& popup) { popup.Init(product, true); });
  }
}
