#include "contest/ContestResultElementView.h"

#include "base/Format.h"
#include "data/GlobalNamingText.h"
#include "rewards/RewardManager.h"
#include "rewards/Worth.h"

static const Registered<ContestResultElementView> registered;
static const Registered<ContestResultElementList> registeredList;

std::string PrizeText(const RewardData& prize) {
  const std::string name = RewardManager::GetDisplayName(prize.RewardType, prize.ContentId, prize.Amount != 1);
  return RewardManager::IsCountable(prize.RewardType) || prize.IsPack() ? Format("{0} {1}", prize.Amount, name) : name;
}

void ContestResultElementView::ShowItem() {
  const ContestResultElementViewModel& prize = ViewModel();
  RewardManager::SetRewardImage(prize.Reward, Icon, Message);
  Message->Owner().SetActive(true);
  Message->SetText(prize.Message);
  const std::string score = IsHers(prize.Reward) ? GlobalNamingText::InUse()->Owned() : prize.Score;  // nobody wins a piece twice
  Score->SetText(score);
  Score->Owner().Parent()->SetActive(!score.empty());
  Tick->SetActive(prize.IsMetReq.value_or(false));
  Cross->SetActive(!prize.IsMetReq.value_or(true));
}
