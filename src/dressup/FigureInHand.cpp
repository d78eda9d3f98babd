#include "dressup/FigureInHand.h"

#include <algorithm>

#include "avatar/CharacterManager.h"
#include "dressup/DressupBackgroundView.h"
#include "engine/ui/Screen.h"

namespace {

constexpr float SlideSeconds = 0.5f, TurnSeconds = 1;
constexpr float DraggedTurn = 180, SwipedTurn = 720;  // degrees, for a finger that crosses the screen

OrthographicCameraSetup& Figure() { return *CharacterManager::Instance()->OrthographicCameraSetup; }

}  // namespace

void FigureInHand::Hold(const Ref<DressupBackgroundView>& backdrop, bool canOnlyTurn) {
  if (!backdrop) return;
  UIDragDetector& finger = *backdrop->DragDetector;
  finger.OnPressDown.Connect(this, [this] { turning_.Kill(); });
  finger.OnDraging.Connect(this, [this](Vec2 moved) { Turn(-DraggedTurn * moved.x / Screen::Size().x, 0); });
  const auto swipe = [this, &finger](float) { Turn(-SwipedTurn * finger.getTotalDragX() / Screen::Size().x, TurnSeconds); };
  finger.OnDragLeft.Connect(this, swipe);
  finger.OnDragRight.Connect(this, swipe);
  if (canOnlyTurn) return;
  backdrop_ = backdrop;
  finger.OnDragUp.Connect(this, [this](float) { Pan(-1); });
  finger.OnDragDown.Connect(this, [this](float) { Pan(1); });
}

void FigureInHand::SetZoomLevel(int level, std::function<void()> onArrived) {
  zoomLevel_ = level;
  Figure().SetZoom(level, std::move(onArrived));
  if (backdrop_) backdrop_->OnZoom(level, SlideSeconds);
}

// From very near a movement up or down leads back a step.
void FigureInHand::Pan(int step) {
  if (IsPosing || zoomLevel_ == 0) return;
  if (zoomLevel_ == 2) return Zoom(1);
  panLevel_ = std::clamp(panLevel_ + step, 0, 2);
  Figure().SetPan(zoomLevel_, panLevel_);
  backdrop_->OnPan(zoomLevel_, panLevel_, SlideSeconds);
}

void FigureInHand::Turn(float degrees, float seconds) {
  Object& figure = CharacterManager::Instance()->MainCharacter()->Owner();
  const auto show = [&figure](float yaw) { figure.SetLocalAngles({0, yaw, 0}); };
  const float yaw = figure.LocalAngles().y;
  if (seconds == 0) return show(yaw + degrees);
  turning_ = Tween::To(&figure, [yaw] { return yaw; }, show, yaw + degrees, seconds);
}
