#include "challenges/BattleInfoPanelView.h"

#include "base/Needed.h"
#include "challenges/BattleDressup.h"
#include "challenges/BattleService.h"
#include "data/GlobalNamingText.h"
#include "data/db/BattleRequirement.h"
#include "player/UserDataService.h"
#include "rewards/Charge.h"
#include "rewards/Money.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shop/DealService.h"
#include "ui/Sample.h"
#include "ui/UIEffectManager.h"
#include "ui/UIViewController.h"

static const Registered<BattleInfoPanelView> registered;
static const Sample<BattleInfoPanelView> sample([](auto& panel) { panel.ViewModel().Init(); });

void BattleInfoPanelViewModel::Init() { battle_ = Service<BattleService>()->GetCurrentPlayingBattle(); }

int BattleInfoPanelViewModel::Fee() const { return battle_->BattleInfo()->FeePaid ? 0 : battle_->ReqTicket; }

std::shared_ptr<Tovani::KIV::DB::DealTheme> BattleInfoPanelViewModel::Deal() const {
  return DealService::GetDealTheme(battle_->TargetDealThemeId);
}

bool BattleInfoPanelViewModel::Enter() {
  const bool isPaid = Charge(TransactionPlace::ChallengeFee, Money(0, 0, Fee()));
  const auto info = battle_->BattleInfo();
  if (isPaid && !std::exchange(info->FeePaid, true)) UserDataService()->UpdateBattleInfo(info);
  return isPaid;
}

std::shared_ptr<IDressupContext> BattleInfoPanelViewModel::Context() const { return std::make_shared<BattleDressup>(battle_); }

std::function<void()> BattleInfoPanelViewModel::WayBack() const {
  return [] { UIViewController::Instance().LoadView<BattleInfoPanelView>([](auto&, auto& panel) { panel.Init(); }); };
}

void BattleInfoPanelView::FinishInit() {
  BattleInfoPanelViewModel& model = ViewModel();
  OnTap<&BattleInfoPanelView::StyleLookBtn>([&model] { model.OnStyleLookClicked(); });
  OnTap<&BattleInfoPanelView::DealButton>([&model] { model.OnDealButtonClicked(); });
  OnTap<&BattleInfoPanelView::CloseBtn>([&model] { UIViewController::Instance().CloseView(&model, true); });
  const auto& battle = Needed(model.Battle());
  model.FetchPlace();
  Title->SetText(battle.Title());
  Description->SetText(battle.RichShowDescription());
  CustomBinding<Image>::OnValueChanged(*Picture, battle.MoodboardPath(), nullptr);
  RequirementList->ShowItems(RequirementList::Of(battle.BattleRequirementList()));
  StyleLookBtn->SetLabel(battle.BattleInfo()->FeePaid ? GlobalNamingText()->Continue() : GlobalNamingText()->Join());
  TicketFeeContainer->SetActive(model.Fee() > 0);
  TicketFeeText->SetText(ToText(model.Fee()));
  DealService::ShowLink(*DealButton, model.Deal());
  if (BaseViewModel::UserDataService()->SubmittedChallengeCount() == 0)
    UIEffectManager::Instance()->Highlight(StyleLookBtn->Owner().UiRect(), false);
}
