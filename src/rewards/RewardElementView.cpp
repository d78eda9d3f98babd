#include "rewards/RewardElementView.h"

#include "engine/ui/GridLayoutGroup.h"
#include "rewards/RewardManager.h"
#include "ui/Sample.h"

static const Registered<RewardElementView> registered;
static const Registered<RewardElementListAdapter> registeredList;

void RewardElementListAdapter::ShowItems(const Items& items) {
  if (const auto grid = Get<GridLayoutGroup>(); grid && grid->Columns == 3 && items.size() == 4) grid->Columns = 2;
  ElementRows::ShowItems(items);
}

void RewardElementView::ShowItem() {
  LoadingIcon->Owner().SetActive(true);
  RewardManager::SetRewardImage(ViewModel().Data, Icon, Name, [this] { LoadingIcon->Owner().SetActive(false); });
}
