#include "contest/ContestResultView.h"

#include "challenges/CareerResult.h"
#include "contest/ContestResult.h"
#include "data/AppDataService.h"
#include "data/GlobalNamingText.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "ui/After.h"
#include "ui/FadeMark.h"
#include "ui/FadeTo.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<ContestResultView> registered;
static const Sample<ContestResultView> sample([](auto& view) {
  ChallengeResult result{.Title = "Rain on the Boulevard", .ImagePath = "Images/Contest/13601.jpg", .ScorePercent = 92, .Rank = 18,
                         .Message = "Fabulous!", .Sound = SoundTag::WonChallenge,
                         .WearIdList = {9, 11, 17}, .PlacePath = "Images/2x/Contest/fashion/136.etc2.pvr"};
  for (const RewardData& prize : {RewardData{RewardType::Coin, 500}, {RewardType::Gem, 25}, {RewardType::Product, 1, 364}})
    result.Prizes.push_back(std::make_shared<ContestResultElementViewModel>(prize, PrizeText(prize), "", true));
  view.ViewModel().Init(std::move(result));
});

namespace {

constexpr float CountSeconds = 2, PrizeSeconds = 0.7f;

// Comes in after a while. Without seconds it is there at once.
Tween FadeIn(const Ref<CanvasGroup>& group, float seconds, float after) {
  group->Alpha = 0;
  return FadeTo(group, 1, seconds).SetDelay(after);
}

}  // namespace

bool ContestResultViewModel::CanPlayAnimation() const {
  return !result_.IsRewarded || GameManager::Instance()->PlayResultAnimationEveryTime;
}

std::vector<std::shared_ptr<DressupElementViewModel>> ChallengeResult::WornTiles() const {
  std::vector<std::shared_ptr<DressupElementViewModel>> tiles;
  for (const auto& product : Service<AppDataService>()->GetProductsByProductId(WearIdList)) {
    tiles.push_back(std::make_shared<DressupElementViewModel>(product));
    tiles.back()->CanWearProduct = tiles.back()->CanHighlightProduct = false;
  }
  return tiles;
}

void ContestResultViewModel::OnCollectBtnClicked() {
  if (std::exchange(result_.IsRewarded, true) || !result_.Collect) return;
  result_.Collect();
  OnPropertyChanged<&ContestResultViewModel::Result>();
}

void ContestResultViewModel::Init(const std::shared_ptr<InBoxObject>& message) {
  if (message->CareerId > 0) Init(CareerResult(message));
  else if (message->ContestEntityInfo) Init(ContestResult(message));
}

// Whoever leaves early has won it all the same.
void ContestResultViewModel::Close() {
  OnCollectBtnClicked();
  BaseViewModel::Close();
}

void ContestResultView::FinishInit() {
  ContestResultViewModel& model = ViewModel();
  const ChallengeResult& result = model.Result();
  Title->SetText(result.Title);
  Image->Owner().SetActive(result.ImagePath != result.PlacePath);  // the place itself, where the photo is on another device
  CustomBinding<::Image>::OnValueChanged(*Image, result.ImagePath, nullptr);
  Place->Owner().SetActive(!result.PlacePath.empty());
  CustomBinding<::Image>::OnValueChanged(*Place, result.PlacePath, nullptr);
  ResultMsg->SetText(result.Message);
  Rank->SetText(Format("{0} {1}", GlobalNamingText()->Rank(), result.Rank));
  RewardList->ShowItems(result.Prizes);
  Follow<&ContestResultViewModel::ProductVMList>(DressupElementListAdapter);
  Follow<&ContestResultViewModel::Result>([this](const ChallengeResult& now) {
    CollectBtn->Interactable = !now.IsRewarded;
    CollectBtn->SetStyle(now.IsRewarded ? "disabled" : "primary");
    CollectBtn->SetLabel(now.IsRewarded ? GlobalNamingText()->Collected() : GlobalNamingText()->Collect());
  });
  for (const auto& tab : {ResultToggle, ProductToggle})
    tab->Changed.Connect(this, [tab](bool) { FadeMark(*tab); });
  OnTap<&ContestResultView::CollectBtn>([&model] { model.OnCollectBtnClicked(); });
  const bool animated = model.CanPlayAnimation();
  ShowScore(animated ? CountSeconds : 0);
  ShowPrizes(animated, animated ? CountSeconds + 1 : 0);
}

// The verdict comes in before the counting ends, and the rank after it.
void ContestResultView::ShowScore(float seconds) {
  const int score = ViewModel().Result().ScorePercent;
  const auto show = [this](int percent) { Score->SetText(Format("{0}%", percent)); };
  const float stars = float(score) / 20;
  if (seconds == 0) return Star->OnShow(stars), show(score);
  SoundManager::Instance()->Play(SoundTag::IncrementScore, true);
  Star->OnAnimate(stars, nullptr);
  Tween::To(this, [] { return 0; }, show, score, seconds);
  FadeIn(&ResultMsg->Owner().GetOrAdd<CanvasGroup>(), seconds, 0.8f * seconds);
  FadeIn(RankGroup, seconds, seconds).OnStart([this] { SoundManager::Instance()->Play(ViewModel().Result().Sound, true); });
}

// From the last to the first, which ends the show.
void ContestResultView::ShowPrizes(bool animated, float after) {
  const auto rows = RewardList->Rows();
  for (std::size_t i = rows.size(); animated && i-- > 0;) {
    const bool isMet = rows[i]->ViewModel().IsMetReq.value_or(false);
    FadeIn(rows[i]->TickCrossContainer, PrizeSeconds, after).OnStart([isMet] {
      SoundManager::Instance()->Play(isMet ? SoundTag::Tick : SoundTag::Cross, true);
    });
    after += PrizeSeconds;
  }
  After(this, after, [this] { ViewModel().OnCollectBtnClicked(); });
}

void ContestResultView::GoBack() { UIViewController::Instance().CloseView(&ViewModel(), true); }
