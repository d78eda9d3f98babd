#include "rewards/PriceElementView.h"

#include "engine/ui/LayoutType.h"
#include "rewards/RewardManager.h"

static const Registered<PriceElementView> registered;
static const Registered<PriceList> registeredList;

void PriceElementView::ShowItem() { RewardManager::SetRewardImage(ViewModel().Data, Icon, Amount); }

void PriceList::ShowPrice(const std::vector<RewardData>& price) {
  Items parts;
  for (const RewardData& part : price) parts.push_back(std::make_shared<RewardElementViewModel>(part));
  ShowItems(parts);
}
