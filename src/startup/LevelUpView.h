#pragma once
#include "engine/ui/RawImage.h"
#include "rewards/RewardData.h"
#include "ui/lists/ElementListAdapter.h"

namespace Tovani::KIV::DB { class Level; }

// What the new level changes: from so many to so many.
class LevelUpElementViewModel : public UICollectionViewModel {
 public:
  std::string IconPath, Msg;
  int From = 0, To = 0;
  Color Color32{1, 1, 1, 1};
};

class LevelUpElementView : public UICollectionView<LevelUpElementViewModel> {
 public:
  Ref<Image> Icon;
  Ref<::Text> Msg, From, To;
  struct Fields : ViewFields<&LevelUpElementView::Icon, &LevelUpElementView::Msg, &LevelUpElementView::From, &LevelUpElementView::To> {};

  void ShowItem() override;
};

class LevelUpElementListAdapter : public ElementListAdapter<LevelUpElementView> {};

class LevelUpViewModel : public BaseViewModel {
 public:
  std::shared_ptr<Tovani::KIV::DB::Level> NewLevel;
  const LevelUpElementListAdapter::Items& LevelUpVMList() const { return rows_; }

  // Pays out what the level brings, and those before it that the player has reached with it.
  void Init(std::shared_ptr<Tovani::KIV::DB::Level> newLevel, int levelCount = 1);

 private:
  void AddRow(std::string icon, std::string msg, int from, int gain, Color color = {1, 1, 1, 1});
  void AddReward(const RewardData& reward, int held, std::string name);

  LevelUpElementListAdapter::Items rows_;
};

// The player has reached a new level, or several at once.
class LevelUpView : public UIView<LevelUpViewModel>, public IPopupView {
 public:
  Ref<RawImage> Icon;
  Ref<::Text> Title;
  Ref<::LevelUpElementListAdapter> LevelUpElementListAdapter;
  Ref<Button> Btn;
  struct Fields : ViewFields<&LevelUpView::Icon, &LevelUpView::Title, &LevelUpView::LevelUpElementListAdapter, &LevelUpView::Btn> {};

  void FinishInit() override;
};
