#include "rewards/RewardElementView.h"

#include "rewards/RewardManager.h"
#include "ui/Sample.h"

static const Registered<RewardElementView> registered;
static const Registered<RewardElementListAdapter> registeredList;

void RewardElementView::ShowItem() {
  LoadingIcon->Owner().SetActive(true);
  RewardManager::SetRewardImage(ViewModel().Data, Icon, Name, [this] { LoadingIcon->Owner().SetActive(false); });
}
