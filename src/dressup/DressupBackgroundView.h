#pragma once
#include "engine/loop/Tween.h"
#include "engine/ui/RawImage.h"
#include "ui/BaseView.h"
#include "ui/widgets/UIDragDetector.h"

// The place behind her. Its picture comes nearer with her, and the player's finger on it turns her.
class DressupBackgroundViewModel : public BaseViewModel {
 public:
  std::string ImagePath;  // empty: the picture of the layout
  void Init(std::string path) { ImagePath = std::move(path); }
};

class DressupBackgroundView : public UIView<DressupBackgroundViewModel> {
 public:
  static constexpr UILayer Layer = UILayer::Avatar;

  Ref<::RectTransform> ZoomObject;
  Ref<Object> Place;  // behind the picture, until that is there
  Ref<RawImage> Background;
  Ref<UIDragDetector> DragDetector;
  struct Fields : ViewFields<&DressupBackgroundView::ZoomObject, &DressupBackgroundView::Place, &DressupBackgroundView::Background,
                             &DressupBackgroundView::DragDetector> {};

  void Init() override;
  void FinishInit() override;
  void OnZoom(int level, float duration);
  void OnPan(int zoomLevel, int panLevel, float duration);  // at zoom 1 only
  void Raise(float by);                                     // at once
  std::shared_ptr<void> PoseFor(Vec2 photo);                // as long as the answer is held

 private:
  void Move(Vec2 bottomAndTop, float scale, float duration);
  Vec3 Stand() const;  // offsets of the lower and the upper edge, and the scale
  void SetStand(Vec3 stand);

  Vec2 startPosition_;  // offsets of the lower and the upper edge
  Tween movement_;
};

// The same behind a second figure.
class DressupBackgroundView2 : public DressupBackgroundView {
 public:
  static constexpr UILayer Layer = UILayer::Avatar2;
};

// The tabs lie behind her place, where nobody sees them, and needn't be drawn.
void ShowTabs(bool show);
