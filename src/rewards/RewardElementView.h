#pragma once
#include "rewards/RewardData.h"
#include "ui/lists/ElementRows.h"
#include "ui/widgets/LoadingIconAnimation.h"

// One reward among those that a screen shows.
class RewardElementViewModel : public UICollectionViewModel {
 public:
  explicit RewardElementViewModel(const RewardData& data) : Data(data) {}
  RewardData Data;
};

class RewardElementView : public UICollectionView<RewardElementViewModel> {
 public:
  Ref<Image> Icon;
  Ref<::Text> Name;
  Ref<LoadingIconAnimation> LoadingIcon;
  struct Fields : ViewFields<&RewardElementView::Icon, &RewardElementView::Name, &RewardElementView::LoadingIcon> {};

  void ShowItem() override;
};

// All of them, in cells side by side.
class RewardElementListAdapter : public ElementRows<RewardElementView> {
 public:
  void ShowItems(const Items& items);  // four lie two by two, so that none is alone
};
