#include "contest/ContestResultPpopupView.h"

#include "core/extensions/ImageExtensions.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<ContestResultPpopupView> registered;
static const Sample<ContestResultPpopupView> sample([](auto& view) {
  ChallengeResult result{.Title = "Rain on the Boulevard", .ImagePath = "Images/Contest/13601.jpg", .ScorePercent = 92, .Rank = 18};
  for (const RewardData& prize : {RewardData{RewardType::Coin, 200}, {RewardType::Gem, 10}, {RewardType::Product, 1, 364}})
    result.Prizes.push_back(std::make_shared<ContestResultElementViewModel>(prize, PrizeText(prize), "50%", true));
  view.ViewModel().Init(std::move(result));
});

void ContestResultPpopupView::FinishInit() {
  ContestResultViewModel& model = ViewModel();
  const ChallengeResult& result = model.Result();
  const auto leave = [&model] { UIViewController::Instance().CloseView(&model, true); };
  Title->SetText(result.Title);
  Score->SetText(Format("{0}%", result.ScorePercent));
  Rank->SetText(ToText(result.Rank));
  Prizes->ShowItems(result.Prizes);
  RawImageBindAction().OnValueChanged(*SubmitImage, result.ImagePath, [this] { ImageExtensions::Fill(*SubmitImage); });
  CollectBtn->Interactable = !result.IsRewarded;
  OnTap<&ContestResultPpopupView::CollectBtn>([&model, leave] { model.OnCollectBtnClicked(), leave(); });
  OnTap<&ContestResultPpopupView::CloseBtn>(leave);
}
