#include "dressup/DressupBackgroundView.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/LayoutType.h"
#include "ui/UIViewController.h"

static const Registered<DressupBackgroundView> registered;
static const Registered<DressupBackgroundView2> registeredSecond;

namespace {

struct Zoom {
  float offset, scale;
};
constexpr Zoom Near = {-240, 2.2f}, Nearest = {-512, 4};
constexpr float PanOffsets[] = {-124, 0, 240};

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

void DressupBackgroundView::Raise(float by) {
  ZoomObject->SetOffsetMin(ZoomObject->OffsetMin() + Vec2(0, by));
  ZoomObject->SetOffsetMax(ZoomObject->OffsetMax() + Vec2(0, by));
}

// A movement that goes on ends at once.
void DressupBackgroundView::Move(Vec2 bottomAndTop, float scale, float duration) {
  movement_.Complete();
  const Vec3 target(bottomAndTop.x, bottomAndTop.y, scale);
  const auto now = [frame = ZoomObject] { return Vec3(frame->OffsetMin().y, frame->OffsetMax().y, frame->Owner().LocalScale().x); };
  const auto show = [frame = ZoomObject](Vec3 to) {
    frame->SetOffsetMin({frame->OffsetMin().x, to.x});
    frame->SetOffsetMax({frame->OffsetMax().x, to.y});
    frame->Owner().SetLocalScale({to.z, to.z, to.z});
  };
  movement_ = Tween::To(this, now, show, target, duration);
}

void ShowTabs(bool show) {
  for (const UILayer layer : {UILayer::Bottom, UILayer::Middle})
    UIViewController::Instance().GetLayer(layer).Get<Canvas>()->SetEnabled(show);
}
