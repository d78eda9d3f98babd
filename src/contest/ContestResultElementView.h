#pragma once
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "rewards/RewardData.h"
#include "ui/lists/ElementRows.h"

std::string PrizeText(const RewardData& prize);  // "200 Coins", or the product's name

// One prize of a challenge, and the score that earns it.
class ContestResultElementViewModel : public UICollectionViewModel {
 public:
  ContestResultElementViewModel(const RewardData& reward, std::string message, std::string score = "", std::optional<bool> isMetReq = {})
      : Reward(reward), Message(std::move(message)), Score(std::move(score)), IsMetReq(isMetReq) {}

  RewardData Reward;
  std::string Message;  // "200 Coins"
  std::string Score;    // "50%"
  std::optional<bool> IsMetReq;  // once there is a result
};

class ContestResultElementView : public UICollectionView<ContestResultElementViewModel> {
 public:
  Ref<Image> Icon;
  Ref<::Text> Message, Score;
  Ref<CanvasGroup> TickCrossContainer;
  Ref<Object> Tick, Cross;
  struct Fields : ViewFields<&ContestResultElementView::Icon, &ContestResultElementView::Message, &ContestResultElementView::Score,
                             &ContestResultElementView::TickCrossContainer, &ContestResultElementView::Tick,
                             &ContestResultElementView::Cross> {};

  void ShowItem() override;
};

class ContestResultElementList : public ElementRows<ContestResultElementView> {};
