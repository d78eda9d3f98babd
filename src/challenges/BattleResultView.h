#pragma once
#include "challenges/BattleCalculator.h"
#include "challenges/BattleScore.h"
#include "messages/Battles.h"
#include "startup/Entrance.h"
#include "ui/BaseView.h"

class OrthographicCameraSetup;
class kivCharacter;
namespace Tovani::KIV::DB { class Battle; }

// Two looks side by side, and which of them is worth more. It pays nothing; after it the player has another battle.
class BattleResultViewModel : public BaseViewModel {
 public:
  ~BattleResultViewModel() override;
  void Init(std::shared_ptr<Tovani::KIV::DB::Battle> battle, const BattleLook& opponent);
  const std::shared_ptr<Tovani::KIV::DB::Battle>& Battle() const { return battle_; }
  const Ref<kivCharacter>& OpponentAvatar() const { return opponentAvatar_; }

  BattleScore Mine, Theirs;
  int MyTotalScore = 0, OppoTotalScore = 0;  // of the kinds that have been counted
  void AddUpScore(int metaId);
  bool IsWinning() const { return MyTotalScore >= OppoTotalScore; }

  void Close() override;

 private:
  void ShowOpponent(const std::vector<int>& outfit);

  std::shared_ptr<Tovani::KIV::DB::Battle> battle_;
  Ref<kivCharacter> opponentAvatar_;
};

class BattleResultView : public UIView<BattleResultViewModel>, public IStage {
 public:
  static constexpr UILayer Layer = UILayer::Overlay;

  Ref<CanvasGroup> First;
  Ref<BattleCalculator> MyScoreCalculator, OppoScoreCalculator;
  Ref<::Text> MyCurrentScore, OppoCurrentScore;
  Ref<Object> Second, Final;
  Ref<::Text> WinLoseText, FinalScore;
  Ref<Button> BtnContinueFinalReward, BtnCollect;
  struct Fields : ViewFields<&BattleResultView::First, &BattleResultView::MyScoreCalculator, &BattleResultView::OppoScoreCalculator,
                             &BattleResultView::MyCurrentScore, &BattleResultView::OppoCurrentScore, &BattleResultView::Second,
                             &BattleResultView::Final, &BattleResultView::WinLoseText, &BattleResultView::FinalScore,
                             &BattleResultView::BtnContinueFinalReward, &BattleResultView::BtnCollect> {};

  void FinishInit() override;

 private:
  Routine Play();
  Routine KeepInHalves();
  Routine Compare(int metaId);
  void ShowTotals();
  void ShowTotal(const Ref<::Text>& text, int total, bool isBetter);
  void MoveOnToWinLosePhase();
  void MoveOnToFinalRewardPhase();
  void Slide(const Ref<OrthographicCameraSetup>& figure, float to);

  float wayLeft_ = 1;  // of that into their halves
};
