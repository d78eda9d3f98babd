#pragma once
#include "events/ladder/LadderElementView.h"

// A frame of the reel.
class EndlessVideoElementView : public LadderElementView {
 public:
  Ref<Image> IAPImage;  // on the button, while it opens a film
  struct Fields : JoinedFields<LadderElementView::Fields, FieldList<&EndlessVideoElementView::IAPImage>> {};

  void UpdateUI() override;
  void OnTick();  // counts down to the next film

 protected:
  Face ClosedFace() const override;
  bool IsResting() const override;

 private:
  bool isCounting_ = false, hasTicked_ = false;
};

// A reel that winds over the screen.
class EndlessVideoView : public LadderView {
 public:
  static constexpr UILayer Layer = UILayer::Overlay;  // below what the top bar opens
  std::vector<Ref<Object>> Perforations;  // rows of holes, of which the layout has the first
  struct Fields : JoinedFields<LadderView::Fields, FieldList<&EndlessVideoView::Perforations>> {};

  void Init() override;
  void FinishInit() override;
  std::string_view ElementName() const override { return "EndlessVideoElementView"; }
  void OnGameUpdate() override;
  void Open(const LadderContent& level, std::function<void()> onOpened) override;

 private:
  bool canWatch_ = false;
};
