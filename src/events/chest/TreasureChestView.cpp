#include "events/chest/TreasureChestView.h"

#include <algorithm>

#include "engine/ui/LayoutType.h"
#include "events/chest/TreasureChestTestScript.h"
#include "ui/ImageBindAction.h"
#include "ui/Sample.h"

namespace TreasureChest {

static const Registered<TreasureChestView> registered;
static const Sample<TreasureChestView> sample([](auto&) {
  TreasureChestController::Instance()->CurrentTasksCompleted = 2;
  TreasureChestController::Instance()->Owner().Add<TreasureChestTestScript>();
});

void TreasureChestView::OnCreated() {
  controller_ = Get<TreasureChestController>();
  if (!controller_) LogError("Chest Controller Not Found");
  RawImageBindAction().OnValueChanged(*ShutCase, "Images/2x/Events/jewel_case_shut.etc2.pvr");
  RawImageBindAction().OnValueChanged(*OpenCase, "Images/2x/Events/jewel_case_open.etc2.pvr");
}

void TreasureChestView::UpdateUi(const TreasureStatus& status) {
  const auto [done, step, total] = status;
  SetCurrentUiState(done >= total ? UiState::ShowingChest : UiState::ShowingProgress);
  SetSliderProgress(float(done) / float(total));
  tasksCompletionCount->SetText(Format("{0}/{1}", done, total));
}

void TreasureChestView::ShowUi() {
  isHidden_ = false;
  UpdateUi(controller_->GetChestStatus());
}

void TreasureChestView::HideUi() {
  isHidden_ = true;
  treasureChestPanel->SetActive(false), treasureProgressPanel->SetActive(false);
}

void TreasureChestView::SetUiWithState() {
  if (isHidden_) return;
  treasureChestPanel->SetActive(state_ == UiState::ShowingChest);
  treasureProgressPanel->SetActive(state_ == UiState::ShowingProgress);
}

void TreasureChestView::SetSliderProgress(float progress) {
  const float longest = fillBar->Owner().Parent()->UiRect().Width() - leftCap->Width() - rightCap->Width() - 1;
  fillBar->SetWidth(std::clamp(progress, 0.f, 1.f) * longest + 1);
}

}  // namespace TreasureChest
