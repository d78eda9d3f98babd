#pragma once
#include "engine/ui/RawImage.h"
#include "ui/lists/ElementGridAdapter.h"

namespace Tovani::KIV::DB {
class Level;
class Product;
}

// A product that a level unlocks.
class LevelUpProductElementViewModel : public UICollectionViewModel {
 public:
  explicit LevelUpProductElementViewModel(std::shared_ptr<Tovani::KIV::DB::Product> product = {}) : Product(std::move(product)) {}
  std::shared_ptr<Tovani::KIV::DB::Product> Product;
};

class LevelUpProductElementView : public UICollectionView<LevelUpProductElementViewModel> {
 public:
  Ref<RawImage> Icon;
  Ref<::Text> Name;
  Ref<Object> LoadingIcon;
  struct Fields : ViewFields<&LevelUpProductElementView::Icon, &LevelUpProductElementView::Name,
                             &LevelUpProductElementView::LoadingIcon> {};

  void ShowItem() override;
};

class LevelUpProductElementListAdapter : public ElementGridAdapter<LevelUpProductElementView> {
 public:
  static Items Of(const std::vector<std::shared_ptr<Tovani::KIV::DB::Product>>& products);
};

// What the player has just been given with the new level.
class LevelUpProductViewModel : public BaseViewModel {
 public:
  const LevelUpProductElementListAdapter::Items& LevelUpProductVMList() const { return products_; }
  void Init(const std::vector<std::shared_ptr<Tovani::KIV::DB::Product>>& gifts);

 private:
  LevelUpProductElementListAdapter::Items products_;
};

class LevelUpProductView : public UIView<LevelUpProductViewModel>, public IPopupView {
 public:
  Ref<::LevelUpProductElementListAdapter> LevelUpProductElementListAdapter;
  Ref<Button> Btn;
  struct Fields : ViewFields<&LevelUpProductView::LevelUpProductElementListAdapter, &LevelUpProductView::Btn> {};

  void FinishInit() override;

 private:
  void MakeRoom();
};

// How far the player has come within a level, and what the next one will give her.
class LevelInfoPopupViewModel : public BaseViewModel {
 public:
  std::shared_ptr<Tovani::KIV::DB::Level> TargetLevel;
  const LevelUpProductElementListAdapter::Items& LevelUpProductVMList() const { return products_; }
  void Init(std::shared_ptr<Tovani::KIV::DB::Level> targetLevel);

 private:
  LevelUpProductElementListAdapter::Items products_;
};

class LevelInfoPopupView : public UIView<LevelInfoPopupViewModel>, public IPopupView {
 public:
  Ref<::Text> LevelText, XP, NextLevelUnlockText;
  Ref<Slider> LevelBar;
  Ref<::LevelUpProductElementListAdapter> LevelUpProductElementListAdapter;
  Ref<Button> Btn;
  struct Fields : ViewFields<&LevelInfoPopupView::LevelText, &LevelInfoPopupView::XP, &LevelInfoPopupView::NextLevelUnlockText,
                             &LevelInfoPopupView::LevelBar, &LevelInfoPopupView::LevelUpProductElementListAdapter,
                             &LevelInfoPopupView::Btn> {};

  void FinishInit() override;

 private:
  void ShowProgress();
};
