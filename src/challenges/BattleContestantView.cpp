#include "challenges/BattleContestantView.h"

#include "avatar/CharacterManager.h"
#include "challenges/BattleResultView.h"
#include "challenges/BattleService.h"
#include "core/extensions/CollectionExtensions.h"
#include "data/AppDataService.h"
#include "data/db/AvatarCustomer.h"
#include "data/db/Battle.h"
#include "shell/ServiceManager.h"
#include "ui/After.h"
#include "ui/FadeTo.h"
#include "ui/Sample.h"
#include "ui/UIEffectManager.h"
#include "ui/UIViewController.h"

static const Registered<BattleContestantElementView> registeredElement;
static const Registered<BattleContestantSpinnerListAdapter> registeredSpinner;
static const Registered<BattleContestantView> registered;
static const Sample<BattleContestantView> sample([](auto& match) {
  match.ViewModel().Init(Service<BattleService>()->GetCurrentPlayingBattle(), nullptr);
});

namespace {
constexpr float Patience = 15, TimeToLook = 3, BetweenLooks = 0.5f;
constexpr float Speed = -1400, FadeSeconds = 0.4f;
constexpr Rect Face{0.32f, 0.755f, 0.36f, 0.2025f};  // where her photo has it
}

void BattleContestantViewModel::Init(std::shared_ptr<Tovani::KIV::DB::Battle> battle, std::shared_ptr<Texture> photo) {
  battle_ = std::move(battle), photo_ = std::move(photo);
  const auto battles = Service<BattleService>().Get();
  battles->Submit(*battle_);
  battles->PickBattleRecord(*battle_, Weakly(this, [this, battles](const std::optional<BattleLook>& opponent) {
    battles->ActionSubmitBattle(*battle_);
    if (opponent) FetchClothes(*opponent);
  }));
  After(this, Patience, [this] {
    showsExit_ = true;
    OnPropertyChanged<&BattleContestantViewModel::ShowBtnExit>();
  });
}

BattleContestantViewModel::Players BattleContestantViewModel::PlayerList() const {
  constexpr int Count = 5;
  Players players;
  for (const auto& client : CollectionExtensions::SampleRandom(Service<AppDataService>()->GetAvatarCustomerList(), Count))
    players.push_back(std::make_shared<BattleContestantElementViewModel>(client->PortraitPath()));
  return players;
}

void BattleContestantViewModel::FetchClothes(const BattleLook& opponent) {
  const auto clothes = Service<AppDataService>()->GetProductsByProductId(opponent.EquipmentMeta.EquippedProducts);
  CharacterManager::Instance()->CheckAndDownloadProducts(clothes, Weakly(this, [this, opponent] { OnPlayerFound(opponent); }));
}

void BattleContestantViewModel::OnPlayerFound(const BattleLook& opponent) {
  opponent_ = opponent;
  OnPropertyChanged<&BattleContestantViewModel::Opponent>();
  After(this, TimeToLook, [this] { BeginFight(); });
}

// Once she is back from what she has opened in the top bar meanwhile: the result would lie over it.
void BattleContestantViewModel::BeginFight() {
  const IStage* top = IStage::Top();
  const bool isCovered = top && !dynamic_cast<const BattleContestantView*>(top);
  if (isCovered || UIViewController::Instance().GetView<IPopupView>()) return After(this, BetweenLooks, [this] { BeginFight(); });
  UIEffectManager::Instance()->Transition(false, false, Weakly(this, [this] { OpenResult(); }), false);
}

void BattleContestantViewModel::OpenResult() {
  UIViewController::Instance().LoadView<BattleResultView>([this](auto&, auto& result) { result.Init(battle_, *opponent_); });
  UIViewController::Instance().CloseView(this, true);
}

void BattleContestantView::FinishInit() {
  BattleContestantViewModel& model = ViewModel();
  Photo->Owner().SetActive(model.Photo() != nullptr);
  Photo->SetTexture(model.Photo());
  Photo->Part = Face;
  BattleContestantSpinnerListAdapter->ShowItems(model.PlayerList());
  spinning_ = Tween::Run(this, 1, [this](float) { BattleContestantSpinnerListAdapter->Scroll().Velocity.x = Speed; }).SetLoops(-1);
  Follow<&BattleContestantViewModel::Opponent>([this](const auto& opponent) { if (opponent) ShowOpponent(*opponent); });
  Follow<&BattleContestantViewModel::ShowBtnExit>(ActiveOf(BtnExit));
  OnTap<&BattleContestantView::BtnExit>([&model] { UIViewController::Instance().CloseView(&model, true); });
}

void BattleContestantView::ShowOpponent(const BattleLook& opponent) {
  spinning_.Kill();
  FadeTo(Waiting, 0, FadeSeconds);
  CustomBinding<Image>::OnValueChanged(*PlayerIcon, opponent.ImagePath, nullptr);
  Found->SetActive(true);
}
