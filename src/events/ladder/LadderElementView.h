#pragma once
#include "events/ladder/LadderView.h"

// One level: what it brings, and the button that claims it or opens it.
class LadderElementView : public NotifyPropertyBehaviour {
 public:
  Ref<::Text> LevelText;
  Ref<Object> ItemsListContainer;  // with a place for each thing: "1", "2" and so on
  Ref<Button> ClaimBtn;
  Ref<Object> Front;  // behind it all, while its turn has come
  Ref<Object> LockIcon, TickImage;
  struct Fields : FieldList<&LadderElementView::LevelText, &LadderElementView::ItemsListContainer, &LadderElementView::ClaimBtn,
                            &LadderElementView::Front, &LadderElementView::LockIcon, &LadderElementView::TickImage> {};

  void Init(LadderView& screen, int level);
  virtual void UpdateUI();
  void OnClaimBtnClicked();

 protected:
  struct Face { std::string_view style; std::string text; };
  virtual Face ClosedFace() const = 0;  // of the button of a level that has to be opened first
  void ShowFace(const Face& face);
  virtual bool IsResting() const { return false; }  // it can't be tapped for a while
  const LadderContent& First() const { return contents_.front(); }  // stands for the level
  const Ladder& GetLadder() const { return *screen_->ViewModel().Ladder; }

 private:
  void ShowRewards();
  void ClaimReward();
  void FlyOut(const Object& reward);

  Ref<LadderView> screen_;
  Ladder::Contents contents_;
};
