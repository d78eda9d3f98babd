#include "rewards/RewardElementView.h"

#include "engine/ui/LayoutType.h"
#include "rewards/RewardManager.h"
#include "ui/Sample.h"

static const Registered<RewardElementView> registered;
static const Registered<RewardElementListAdapter> registeredList;

void RewardElementView::ShowItem() {
  LoadingIcon->Owner().SetActive(true);
  RewardManager::SetRewardImage(ViewModel().Data, Icon, Name, [this] { LoadingIcon->Owner().SetActive(false); });
}

void RewardElementListAdapter::Furnish() {
  Ref<RewardElementView> cell;
  layout::MakeTarget<RewardElementView>(&cell, Owner(), "Cell");
  Template = &cell->Owner();
  Content = &Owner();
}
