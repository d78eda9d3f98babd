#pragma once
#include "engine/ui/DragArea.h"
#include "engine/ui/Slider.h"
#include "support/GalleryView.h"

class kivCharacter;
class StageView;

// Something that can be tried on the stage. Each has a file of its own below stage/:
//   static const StageAction turn("Turn her", [](StageView& stage) { stage.Say("She turns."); });
struct StageAction {
  StageAction(std::string name, std::function<void(StageView& stage)> act);
};

class StageElementView : public UICollectionView<GalleryElementViewModel> {
 public:
  Ref<Button> Btn;
  struct Fields : ViewFields<&StageElementView::Btn> {};

  void ShowItem() override;
};

class StageListAdapter : public ElementListAdapter<StageElementView> {};

class StageViewModel : public BaseViewModel {
 public:
  void Close() override;  // and she goes
  bool HasFigure = false;
};

// Where developers try what the game itself never calls: she stands there, a finger turns her, and beside her is listed what can
// be done.
class StageView : public UIView<StageViewModel> {
 public:
  Ref<DragArea> Place;
  Ref<StageListAdapter> List;
  Ref<Object> Front;
  Ref<::Slider> Slider;
  Ref<::Text> Said;
  struct Fields : ViewFields<&StageView::Place, &StageView::List, &StageView::Front, &StageView::Slider, &StageView::Said> {};

  // For the actions
  kivCharacter& Figure() const;
  void Say(std::string text) { Said->SetText(std::move(text)); }
  Object& Show(std::string_view layout);  // before her, until another action begins
  void Measure(float now, std::function<void(float part)> use);  // the slider, from 0 to 1; so long, too

  void FinishInit() override;

 private:
  void Clear();
};
