#include "challenges/BattleResultView.h"

#include "avatar/CharacterComponent.h"
#include "avatar/CharacterManager.h"
#include "avatar/ReadyToShow.h"
#include "avatar/components/MaterialComponent.h"
#include "base/Needed.h"
#include "challenges/BattleService.h"
#include "challenges/RequirementElementView.h"
#include "data/AppDataService.h"
#include "data/GlobalNamingText.h"
#include "data/db/Battle.h"
#include "data/db/BattleRequirement.h"
#include "data/db/MetaCategory.h"
#include "dressup/DressupBackgroundView.h"
#include "engine/ui/Screen.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "ui/AtlasManager.h"
#include "ui/FadeTo.h"
#include "ui/Sample.h"
#include "ui/UIEffectManager.h"
#include "ui/UIViewController.h"

static const Registered<BattleResultView> registered;

// On its own layer, above the figures.
static const Sample<BattleResultView> sample([](auto& view) {
  view.Owner().SetParent(&UIViewController::Instance().GetParentLayerRoot<BattleResultView>(), Placing::KeepLocal);
  view.ViewModel().Init(Service<BattleService>()->GetCurrentPlayingBattle(),
                        {.EquipmentMeta = {{3, 192, 322, 400, 348, 361, 247, 409, 431}}});
});

namespace {

constexpr float ShowBonusSeconds = 0.5f, TotalSeconds = 0.5f, SlideSeconds = 0.5f, TimeToLook = 2;
constexpr float InFrontOfScreens = 10;
constexpr float SmallerTotal = 0.6f;
constexpr Vec3 AboveScores{0, 0.37f};  // in her half of the screen, over its card
constexpr float FloorAboveScores = 376;  // as much on the canvas
constexpr float SizeInHalf = 0.787f;
constexpr int Cheers[] = {19688, 19690};  // a pose and an expression

constexpr float LeaveSeconds = 0.3f;
constexpr float HalfWidth = 0.25f, Flesh = 0.035f;  // of what is seen beside the line, with some air; and around her bones

OrthographicCameraSetup& Me() { return *CharacterManager::Instance()->OrthographicCameraSetup; }
OrthographicCameraSetup& Her() { return *CharacterManager::Instance()->OrthographicCameraSetup2; }

// Where the camera shows her is said in widths of the screen.
void Stand(const OrthographicCameraSetup& rig, const Ref<kivCharacter>& figure, float view, Vec3 position = {}, float size = 1) {
  rig.Camera->View = {view, 0, 1, 1};
  rig.Camera->Depth = InFrontOfScreens;
  figure->Owner().SetLocalPosition(position);
  figure->Owner().SetLocalScale(Vec3(1, 1, 1) * size);
}

// Whoever stands so far outside her place in a half can't be seen yet.
Vec3 HalfAScreen() { return {Me().Camera->Size * Screen::Aspect(), 0}; }

// How far she has reached to either side of where she stands, in whatever pose.
struct Reach {
  float left = 0, right = 0;
  bool wasHere = true;  // whoever has just come still has her arms stretched out

  void Include(float place, float around) { left = std::max(left, around - place), right = std::max(right, around + place); }
  void Watch(const Object& she, const Object& part) {
    Include((part.Position().x - she.Position().x) / she.LocalScale().x, Flesh);
    for (const auto& child : part.Children()) Watch(she, *child);
  }
  // Whoever reaches out to one side makes room for it on the other.
  float Aside(float size) const { return std::max(left * size - HalfWidth, std::min(0.f, HalfWidth - right * size)); }
};

// All that she wears would be new to the driver in one frame. The curtain waits until it is ready.
Routine ComeDressed(Ref<kivCharacter> figure, std::vector<int> outfit) {
  constexpr int MostFrames = 20;  // whatever is missing then
  constexpr std::chrono::milliseconds InUnseenFrame(50);
  const auto isWorn = std::make_shared<bool>(false);
  figure->Owner().SetActive(false);
  for (const auto& skin : figure->Owner().GetAllInChildren<Tovani::Ozu::MaterialComponent>(true)) {
    if (!skin || skin->OzuMaterialType != Tovani::Ozu::OZUMaterialType::OZU_FaceMaterial) continue;
    skin->PrepareToRender();
    co_await NextFrame();
  }
  const CharacterManager::Callback worn = [isWorn] { *isWorn = true; };
  CharacterManager::Instance()->WearProduct(Service<AppDataService>()->GetProductsByProductId(outfit), worn, figure);
  for (int frame = 0; frame < MostFrames && !*isWorn; ++frame) co_await NextFrame();
  co_await NextFrame();  // this one has painted her face
  if (figure) co_await MakeReadyToShow(figure, InUnseenFrame);
  co_await NextFrame();  // in which she takes up her pose before she is drawn
  if (figure) figure->Owner().SetActive(true);
}

}  // namespace

void BattleResultViewModel::Init(std::shared_ptr<Tovani::KIV::DB::Battle> battle, const BattleLook& opponent) {
  battle_ = std::move(battle);
  Mine = BattleService::ScoreOf(battle_->BattleInfo()->EquipmentMeta.EquippedProducts);
  Theirs = BattleService::ScoreOf(opponent.EquipmentMeta.EquippedProducts);
  const auto place = [this](DressupBackgroundView& view, DressupBackgroundViewModel& backdrop) {
    backdrop.Init(battle_->FashionPath());
    view.Raise(FloorAboveScores);
  };
  UIViewController::Instance().LoadView<DressupBackgroundView>(place);
  UIViewController::Instance().LoadView<DressupBackgroundView2>(place);
  ShowTabs(false);
  ShowOpponent(opponent.EquipmentMeta.EquippedProducts);
  const auto characters = CharacterManager::Instance();
  characters->ShowCharacter(true);
  Me().StepAside(0);
  Stand(Me(), characters->MainCharacter(), -0.5f, AboveScores - HalfAScreen(), SizeInHalf);
  Stand(Her(), opponentAvatar_, 0.5f, AboveScores + HalfAScreen(), SizeInHalf);
}

void BattleResultViewModel::ShowOpponent(const std::vector<int>& outfit) {
  const auto characters = CharacterManager::Instance();
  opponentAvatar_ = characters->GetSecondCharacter("2", CharacterManager::Products());
  characters->ShowCharacter(true, opponentAvatar_, false);
  GameManager::Instance()->StartRoutine(ComeDressed(opponentAvatar_, outfit));
}

BattleResultViewModel::~BattleResultViewModel() {
  if (opponentAvatar_) opponentAvatar_->Owner().DestroyLater();
}

void BattleResultViewModel::AddUpScore(int metaId) {
  for (const auto& [total, look] : {std::pair{&MyTotalScore, &Mine}, {&OppoTotalScore, &Theirs}})
    *total += look->GetScore(metaId, battle_->BattleBonusList());
}

void BattleResultViewModel::Close() {
  if (const auto battle = std::exchange(battle_, nullptr)) {
    const auto characters = CharacterManager::Instance();
    Service<BattleService>()->UnlockNextBattle(*battle);
    characters->RemoveNotOwnedItems({}, true);
    Stand(Me(), characters->MainCharacter(), 0);
    characters->ShowCharacter(false);
    characters->ShowCharacter(false, opponentAvatar_);
    UIViewController::Instance().CloseAllView<DressupBackgroundView>();
    ShowTabs(true);
  }
  BaseViewModel::Close();
}

void BattleResultView::FinishInit() {
  BattleResultViewModel& model = ViewModel();
  Needed(model.Battle());
  OnTap<&BattleResultView::BtnContinueFinalReward>([this] { MoveOnToFinalRewardPhase(); });
  OnTap<&BattleResultView::BtnCollect>([&model] { UIViewController::Instance().CloseView(&model, true); });
  StartRoutine(Play());
  StartRoutine(KeepInHalves());
}

// Once both are there they come in from the sides, and their place stands still. Both are of one size, and don't grow again when a hand
// comes back.
Routine BattleResultView::KeepInHalves() {
  std::pair<Ref<kivCharacter>, Reach> figures[] = {{CharacterManager::Instance()->MainCharacter(), {}}, {ViewModel().OpponentAvatar(), {}}};
  while (!ViewModel().OpponentAvatar()->Owner().IsActive()) co_await NextFrame();
  Tween::Run(this, SlideSeconds, [this](float part) { wayLeft_ = 1 - part; }).SetEase(Ease::InOutQuad);
  while (First->Alpha == 1) {
    co_await EndOfFrame();
    float size = SizeInHalf;
    for (auto& [figure, reach] : figures) {
      const Object& she = figure->Owner();
      if (const bool isHere = she.IsActive(); !std::exchange(reach.wasHere, isHere) || !isHere) continue;
      reach.Include(0, she.GetInChildren<CharacterComponent>()->WidthOfHem() / 2);
      reach.Watch(she, she);
      size = std::min(size, 2 * HalfWidth / (reach.left + reach.right));
    }
    Vec3 outside = HalfAScreen() * -wayLeft_;  // for her on the left; the other one comes from the right
    for (const auto& [figure, reach] : figures) {
      figure->Owner().SetLocalScale(Vec3(1, 1, 1) * size);
      figure->Owner().SetLocalPosition(AboveScores + Vec3(reach.Aside(size), 0) + std::exchange(outside, -outside));
    }
  }
}

void BattleResultView::Slide(const Ref<OrthographicCameraSetup>& figure, float to) {
  Tween::To(this, [figure] { return figure->Camera->View.x; }, [figure](float x) { figure->Camera->View.x = x; }, to, SlideSeconds)
      .SetEase(Ease::InOutQuad);
}

Routine BattleResultView::Play() {
  const auto effects = UIEffectManager::Instance();
  while (effects->UITransition->Covered() == 1 && !ViewModel().OpponentAvatar()->Owner().IsActive()) co_await NextFrame();
  effects->HideUITransition();
  for (const int metaId : BattleScore::MetaIds) co_await Compare(metaId);
  co_await Seconds(TimeToLook);
  MoveOnToWinLosePhase();
}

Routine BattleResultView::Compare(int metaId) {
  const auto bonuses = ViewModel().Battle()->BattleBonusList();
  const auto kind = Service<AppDataService>()->GetMetaCategory(metaId);
  const std::string title = kind ? kind->LocaleDisplayName() : "";
  const std::pair<Ref<BattleCalculator>, BattleScore> sides[] = {{MyScoreCalculator, ViewModel().Mine},
                                                                 {OppoScoreCalculator, ViewModel().Theirs}};
  for (const auto& [calculator, look] : sides) calculator->Begin(title, look.GetBaseScore(metaId));
  co_await Seconds(2 * BattleCalculator::CountSeconds);
  for (const auto& bonus : bonuses) {
    const RequirementElementViewModel row(*bonus);
    for (const auto& [calculator, look] : sides) calculator->ShowBonus(row, look.GetBonusScore(metaId, *bonus));
    co_await Seconds(ShowBonusSeconds);
  }
  for (const auto& [calculator, look] : sides) calculator->CountTo(look.GetScore(metaId, bonuses));
  if (!bonuses.empty()) co_await Seconds(2 * BattleCalculator::CountSeconds);
  ViewModel().AddUpScore(metaId);
  ShowTotals();
  co_await Seconds(2 * TotalSeconds);
}

void BattleResultView::ShowTotals() {
  const BattleResultViewModel& model = ViewModel();
  ShowTotal(MyCurrentScore, model.MyTotalScore, model.IsWinning());
  ShowTotal(OppoCurrentScore, model.OppoTotalScore, !model.IsWinning());
}

void BattleResultView::ShowTotal(const Ref<::Text>& text, int total, bool isBetter) {
  CountTo(text, total, TotalSeconds);
  const Color color = isBetter ? AtlasManager::Instance()->LikeOnColor : AtlasManager::Instance()->LightGrey;
  Tween::To(this, [text] { return text->Color; }, [text](Color shown) { text->Color = shown; }, color, TotalSeconds);
  Tween::To(this, [text] { return text->Owner().LocalScale().x; }, [text](float size) { text->Owner().SetLocalScale({size, size, 1}); },
            isBetter ? 1 : SmallerTotal, TotalSeconds);
}

// The cards leave first. She comes into the middle, and is pleased either way.
void BattleResultView::MoveOnToWinLosePhase() {
  FadeTo(First, 0, LeaveSeconds).OnComplete([this] { Second->SetActive(true); });
  const Ref<Object> she = &CharacterManager::Instance()->MainCharacter()->Owner();
  const Vec3 place = she->LocalPosition(), size = she->LocalScale();
  Tween::Run(this, SlideSeconds, [=](float part) {
    she->SetLocalPosition(Lerp(place, AboveScores, part));
    she->SetLocalScale(Lerp(size, Vec3(1, 1, 1) * SizeInHalf, part));
  }).SetEase(Ease::InOutQuad);
  Slide(&Me(), 0);
  Slide(&Her(), 1);
  WinLoseText->SetText(ViewModel().IsWinning() ? GlobalNamingText()->Read("YouWin") : GlobalNamingText()->Read("SheWins"));
  for (const int id : Cheers) CharacterManager::Instance()->WearProduct(Service<AppDataService>()->GetProdcutByProdcutId(id));
}

void BattleResultView::MoveOnToFinalRewardPhase() {
  Second->SetActive(false);
  Final->SetActive(true);
  CountTo(FinalScore, ViewModel().MyTotalScore, TotalSeconds);
}
