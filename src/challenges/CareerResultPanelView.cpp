#include "challenges/CareerResultPanelView.h"

#include <cmath>

#include "challenges/CareerResult.h"
#include "challenges/CareerService.h"
#include "core/extensions/ImageExtensions.h"
#include "data/db/Career.h"
#include "player/UserDataService.h"
#include "rewards/AdMobService.h"
#include "rewards/PayOut.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "ui/After.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<CareerResultPanelView> registered;
static const Sample<CareerResultPanelView> sample([](auto& panel) {
  ChallengeResult result{.Title = "First Fitting", .ImagePath = "Images/Contest/13601.jpg", .ScorePercent = 92, .WearIdList = {9, 11, 17}};
  RateCareer(result);
  panel.ViewModel().Show(std::move(result), 5);
});

namespace {
constexpr float CountSeconds = 2;
}

void CareerResultPanelViewModel::Init(const Tovani::KIV::DB::Career& career) {
  const int added = Service<CareerService>()->CompleteCareer(career);
  const auto info = career.CareerInfo();
  ChallengeResult result{.Title = career.Title(), .ImagePath = Service<CareerService>()->PhotoOf(*info),
                         .ScorePercent = int(std::nearbyint(info->Score)), .WearIdList = info->WearIdList};
  RateCareer(result);
  payment_ = Format("CareerStars_{0}", career.CareerId);
  Show(std::move(result), added);
  OweStars();
}

void CareerResultPanelViewModel::Show(ChallengeResult result, int addedStar) { result_ = std::move(result), addedStar_ = addedStar; }

void CareerResultPanelViewModel::OweStars() const {
  if (addedStar_ > 0 && !payment_.empty()) Owe(TransactionPlace::LocalChallenge, {{RewardType::Coin, addedStar_ * CoinsForStar}}, payment_);
}

bool CareerResultPanelViewModel::CanDouble() const {
  return addedStar_ > 0 && !isDoubled_ && IsFilmThere();
}

void CareerResultPanelViewModel::OnWatcdAdBtnClicked() {
  if (!CanDouble()) return;
  if (Player().IsAdsFree()) OnAdWatched();
  else Service<AdMobService>()->ShowRewardedAd(Weakly(this, [this] { OnAdWatched(); }));
}

void CareerResultPanelViewModel::OnAdWatched() {
  if (std::exchange(isDoubled_, true)) return;
  OweStars();
  OnPropertyChanged<&CareerResultPanelViewModel::CoinReward>();
}

void CareerResultPanelViewModel::Close() {
  if (!payment_.empty()) PayOutPayment(payment_);
  BaseViewModel::Close();
}

void CareerResultPanelView::FinishInit() {
  CareerResultPanelViewModel& model = ViewModel();
  const ChallengeResult& result = model.Result();
  Title->SetText(result.Title);
  RawImageBindAction().OnValueChanged(*Image, result.ImagePath, [this] { ImageExtensions::Fill(*Image); });
  Follow<&CareerResultPanelViewModel::ProductVMList>(DressupElementListAdapter);
  Follow<&CareerResultPanelViewModel::CoinReward>([this](int coins) {
    Reward->SetActive(coins > 0);
    RewardCurrencyText->SetText(ToText(coins));
    WatchAdBtn->Owner().SetActive(ViewModel().CanDouble());
  });
  OnTap<&CareerResultPanelView::DoneBtn>([&model] { UIViewController::Instance().CloseView(&model); });
  OnTap<&CareerResultPanelView::WatchAdBtn>([&model] { model.OnWatcdAdBtnClicked(); });
  ShowScore();
}

// The verdict comes when the counting has ended.
void CareerResultPanelView::ShowScore() {
  const ChallengeResult& result = ViewModel().Result();
  SoundManager::Instance()->Play(SoundTag::IncrementScore, true);
  Star->OnAnimate(float(result.ScorePercent) / 20, nullptr);
  const auto show = [this](int percent) { RewardMsg->SetText(Format("{0}%", percent)); };
  Tween::To(this, [] { return 0; }, show, result.ScorePercent, CountSeconds);
  After(this, CountSeconds, [this] {
    ResultSmallTitle->SetText(ViewModel().Result().Message);
    SoundManager::Instance()->Play(ViewModel().Result().Sound, true);
  });
}
