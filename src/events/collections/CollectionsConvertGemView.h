#pragma once
#include "engine/ui/Button.h"
#include "rewards/TransactionPlace.h"
#include "ui/BaseView.h"

namespace Pellida::CollectionsEvent {

// Whoever opens it has noted the gems with Owe().
class CollectionsConvertGemViewModel : public BaseViewModel {
 public:
  std::string Payment;  // under which they are owed
  std::function<void()> OnCloseRewardView;

  static void Convert(TransactionPlace place, int cardCount);  // changes so many cards into gems, and tells

  void OnTap();
  void Close() override;
};

// A card that no collection needs becomes gems.
class CollectionsConvertGemView : public UIView<CollectionsConvertGemViewModel> {
 public:
  static constexpr UILayer Layer = UILayer::Top;

  Ref<Button> backButton;
  struct Fields : ViewFields<&CollectionsConvertGemView::backButton> {};

  void FinishInit() override;
};

}  // namespace Pellida::CollectionsEvent
