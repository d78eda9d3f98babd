#include "dressup/DressupBackgroundView.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/LayoutType.h"
#include "engine/ui/Screen.h"
#include "ui/UIViewController.h"

static const Registered<DressupBackgroundView> registered;
static const Registered<DressupBackgroundView2> registeredSecond;

namespace {

struct Zoom {
  float offset, scale;
};
constexpr Zoom Near = {-240, 2.2f}, Nearest = {-512, 4};
constexpr float PanOffsets[] = {-124, 0, 240};
constexpr float FloorBelowHer = 200;  // in a photo, which shows less of the place than the screen

}  // namespace

void DressupBackgroundView::Init() { startPosition_ = {ZoomObject->OffsetMin().y, ZoomObject->OffsetMax().y}; }

void DressupBackgroundView::FinishInit() {
  if (!ViewModel().ImagePath.empty())
    Follow<&DressupBackgroundViewModel::ImagePath>(Background, [this] { Place->SetActive(!Background->Texture); });
}

void DressupBackgroundView::OnZoom(int level, float duration) {
  if (level != 1 && level != 2) return Move(startPosition_, 1, duration);
  const Zoom& zoom = level == 1 ? Near : Nearest;
  Move({zoom.offset, zoom.offset}, zoom.scale, duration);
}

void DressupBackgroundView::OnPan(int zoomLevel, int panLevel, float duration) {
  if (zoomLevel != 1) return;
  movement_.Complete();
  const float offset = PanOffsets[std::clamp(panLevel, 0, 2)];
  Move({offset, offset}, ZoomObject->Owner().LocalScale().x, duration);
}

void DressupBackgroundView::Raise(float by) { SetStand(Stand() + Vec3(by, by, 0)); }

// Photos taken on a tablet show as much of the place as those from a phone: a result puts the same place around both.
std::shared_ptr<void> DressupBackgroundView::PoseFor(Vec2 photo) {
  const Vec2 screen = Owner().UiRect().Size();
  const float larger = photo.x / Screen::Reference.x / std::max(photo.x / screen.x, photo.y / screen.y);
  const Vec3 before = Stand();
  SetStand(Vec3(before.x + FloorBelowHer, before.y + FloorBelowHer, before.z) * larger);
  return std::shared_ptr<void>(nullptr, [this, before](void*) { SetStand(before); });
}

Vec3 DressupBackgroundView::Stand() const {
  return {ZoomObject->OffsetMin().y, ZoomObject->OffsetMax().y, ZoomObject->Owner().LocalScale().x};
}

void DressupBackgroundView::SetStand(Vec3 stand) {
  ZoomObject->SetOffsetMin({ZoomObject->OffsetMin().x, stand.x});
  ZoomObject->SetOffsetMax({ZoomObject->OffsetMax().x, stand.y});
  ZoomObject->Owner().SetLocalScale({stand.z, stand.z, stand.z});
}

// A movement that goes on ends at once.
void DressupBackgroundView::Move(Vec2 bottomAndTop, float scale, float duration) {
  movement_.Complete();
  const Vec3 target(bottomAndTop.x, bottomAndTop.y, scale);
  movement_ = Tween::To(this, [this] { return Stand(); }, [this](Vec3 stand) { SetStand(stand); }, target, duration);
}

void ShowTabs(bool show) {
  for (const UILayer layer : {UILayer::Bottom, UILayer::Middle})
    UIViewController::Instance().GetLayer(layer).Get<Canvas>()->SetEnabled(show);
}
