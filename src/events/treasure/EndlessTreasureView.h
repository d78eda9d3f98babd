#pragma once
#include "events/ladder/LadderElementView.h"

// A drawer of the cabinet.
class EndlessTreasureElementView : public LadderElementView {
 protected:
  Face ClosedFace() const override;
};

// The seamstress's cabinet: the next drawer stands open, the others wait with a brass lock.
class EndlessTreasureView : public LadderView, public IQueueView {
 public:
  static constexpr UILayer Layer = UILayer::Overlay;
  void FinishInit() override;
  std::string_view ElementName() const override { return "EndlessTreasureElementView"; }
  void Open(const LadderContent& level, std::function<void()> onOpened) override;
};
