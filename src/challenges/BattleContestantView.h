#pragma once
#include "engine/loop/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RawImage.h"
#include "messages/Battles.h"
#include "startup/Entrance.h"
#include "ui/lists/LoopingSpinnerListAdapter.h"

namespace Tovani::KIV::DB { class Battle; }

// Somebody who might come to the battle.
class BattleContestantElementViewModel : public UICollectionViewModel {
 public:
  explicit BattleContestantElementViewModel(std::string iconPath) : IconPath(std::move(iconPath)) {}
  const std::string IconPath;
};

class BattleContestantElementView : public UICollectionView<BattleContestantElementViewModel> {
 public:
  Ref<Image> PlayerIcon;
  struct Fields : ViewFields<&BattleContestantElementView::PlayerIcon> {};

  void ShowItem() override { Follow<&BattleContestantElementViewModel::IconPath>(PlayerIcon); }
};

class BattleContestantSpinnerListAdapter : public LoopingSpinnerListAdapter<BattleContestantElementView> {};

// Sends the player's look into its battle and waits for somebody to fight against. Who has no patience leaves, and can come back
// later without another fee.
class BattleContestantViewModel : public BaseViewModel {
 public:
  using Players = BattleContestantSpinnerListAdapter::Items;

  void Init(std::shared_ptr<Tovani::KIV::DB::Battle> battle, std::shared_ptr<Texture> photo);
  const std::shared_ptr<Texture>& Photo() const { return photo_; }
  Players PlayerList() const;
  bool ShowBtnExit() const { return showsExit_; }
  const std::optional<BattleLook>& Opponent() const { return opponent_; }  // once her clothes are here

 private:
  void FetchClothes(const BattleLook& opponent);
  void OnPlayerFound(const BattleLook& opponent);
  void BeginFight();
  void OpenResult();

  std::shared_ptr<Tovani::KIV::DB::Battle> battle_;
  std::shared_ptr<Texture> photo_;
  std::optional<BattleLook> opponent_;
  bool showsExit_ = false;
};

class BattleContestantView : public UIView<BattleContestantViewModel>, public IStage {
 public:
  Ref<::BattleContestantSpinnerListAdapter> BattleContestantSpinnerListAdapter;
  Ref<CanvasGroup> Waiting;
  Ref<Object> Found;
  Ref<Image> PlayerIcon;  // of who was found
  Ref<RawImage> Photo;
  Ref<Button> BtnExit;
  struct Fields : ViewFields<&BattleContestantView::BattleContestantSpinnerListAdapter, &BattleContestantView::Waiting,
                             &BattleContestantView::Found, &BattleContestantView::PlayerIcon, &BattleContestantView::Photo,
                             &BattleContestantView::BtnExit> {};

  void FinishInit() override;

 private:
  void ShowOpponent(const BattleLook& opponent);

  Tween spinning_;
};
