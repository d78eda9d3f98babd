#pragma once
#include "base/Methods.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "events/chest/TreasureChestController.h"

namespace TreasureChest {

enum class UiState { ShowingChest, ShowingProgress };

// The jewel case: shut, with the tasks that are done, or open for a tap.
class TreasureChestView : public Component {
 public:
  using IsWidget = void;
  Ref<Object> treasureChestPanel, treasureProgressPanel;
  Ref<Text> tasksCompletionCount;
  Ref<RectTransform> fillBar, leftCap, rightCap;
  Ref<RawImage> ShutCase, OpenCase;
  struct Fields : FieldList<&TreasureChestView::treasureChestPanel, &TreasureChestView::treasureProgressPanel,
                            &TreasureChestView::tasksCompletionCount, &TreasureChestView::fillBar, &TreasureChestView::leftCap,
                            &TreasureChestView::rightCap, &TreasureChestView::ShutCase, &TreasureChestView::OpenCase> {};

  UiState CurrentUiState() const { return state_; }
  void SetCurrentUiState(UiState state) { state_ = state, SetUiWithState(); }

  void UpdateUi(const TreasureStatus& status);
  void ShowUi();
  void HideUi();
  void SetUiWithState();
  void SetSliderProgress(float progress);

  void OnCreated() override;

 private:
  void OnChestTapped() { controller_->TreasureChestTapped(); }

  Ref<TreasureChestController> controller_;
  UiState state_ = UiState::ShowingProgress;
  bool isHidden_ = false;

 public:
  struct Methods : MethodList<&TreasureChestView::OnChestTapped> {};
};

}  // namespace TreasureChest
