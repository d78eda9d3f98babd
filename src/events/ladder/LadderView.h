#pragma once
#include <memory>

#include "engine/data/Curve.h"
#include "engine/ui/GridLayoutGroup.h"
#include "events/ladder/Ladder.h"
#include "startup/Entrance.h"
#include "ui/BaseView.h"
#include "ui/animations/AnimationProfile.h"

class LadderElementView;

class LadderViewModel : public BaseViewModel {
 public:
  std::shared_ptr<::Ladder> Ladder;
  void Init(std::shared_ptr<::Ladder> ladder) { Ladder = std::move(ladder); }
};

// An event's levels on a path that winds from left to right and back. When the first one has been claimed it leaves, the others follow by
// one place, and another one comes in at the end.
class LadderView : public UIView<LadderViewModel>, public IStage {
 public:
  Ref<Image> Banner;
  Ref<::AnimationProfile> AP;
  Ref<Button> BackBtn;
  Ref<GridLayoutGroup> ElementGrid;  // tells how large the places are, and lies still
  Ref<::Text> TimerText, TitleText, DecriptionText;
  Curve ElementAnimation;
  int MaxCanDisplay = 6;
  float ElementMovementSpeed = 0.4f;  // seconds
  struct Fields : ViewFields<&LadderView::Banner, &LadderView::AP, &LadderView::BackBtn, &LadderView::ElementGrid, &LadderView::TimerText,
                             &LadderView::TitleText, &LadderView::DecriptionText, &LadderView::ElementAnimation, &LadderView::MaxCanDisplay,
                             &LadderView::ElementMovementSpeed> {};

  void FinishInit() override;
  void OnGameUpdate() override;

  virtual std::string_view ElementName() const = 0;
  // A level that isn't free. The action runs once it is open, if the screen is still there.
  virtual void Open(const LadderContent& level, std::function<void()> onOpened) = 0;

  void UpdateElements();
  void OnRewardClaimed();
  bool IsMoving() const { return isMoving_; }  // from a claim on, until the next level stands in front

 private:
  void CreateElements();
  Vec2 PlaceAt(int index) const;
  void MoveOn();

  std::vector<Ref<LadderElementView>> path_;
  int nextLevelToCreate_ = 1;
  bool isMoving_ = false;
};
