#include "challenges/DetailPanelView.h"

#include "avatar/CharacterManager.h"
#include "challenges/RequestService.h"
#include "contest/WornLook.h"
#include "data/GlobalNamingText.h"
#include "data/db/Request.h"
#include "data/db/RequestRequirement.h"
#include "dressup/DressupViewModel.h"
#include "dressup/SlidePanel.h"
#include "player/UserDataService.h"
#include "rewards/Charge.h"
#include "rewards/Money.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "shop/BoughtProduct.h"
#include "shop/DealService.h"
#include "ui/Sample.h"
#include "ui/TimeLeft.h"
#include "ui/UIEffectManager.h"
#include "ui/UIViewController.h"

static const Registered<DetailPanelView> registered;
static const Sample<DetailPanelView> sample([](auto& panel) {
  const auto dressup = std::make_shared<DressupViewModel>();
  const auto request = Service<RequestService>()->GetRequest(1);
  const auto rows = [look = JudgedLook()](const auto& list) { return RequirementList::Of(list, look); };
  panel.ViewModel().Init({.Title = request->Title(), .Description = request->Description(),
                          .Requirements = rows(request->RequestRequirementList()),
                          .Restrictions = rows(request->RequestRestrictionList())}, *dressup);
  panel.ViewModel().OnClosed += [dressup] {};  // until then it is there
});

namespace {

constexpr float ScrollSeconds = 0.5f;
constexpr CurrencyType Currencies[] = {CurrencyType::CURRENCY_COIN, CurrencyType::CURRENCY_GEM};

}  // namespace

void DetailPanelViewModel::Init(Challenge challenge, DressupViewModel& dressup) {
  challenge_ = std::move(challenge);
  dressup_ = &dressup;
  notOwned_ = dressup.ItemsToBuy();
  for (const auto* rows : {&challenge_.Requirements, &challenge_.Bonuses, &challenge_.Restrictions})
    for (const auto& row : *rows)
      if (row->FilterList) row->OnRequirementClicked = Weakly(this, [this, &dressup, clicked = row->OnRequirementClicked, row = row.get()] {
        if (clicked) clicked();
        dressup.OnRequirementClicked(row->FilterList, row->Tracked);
        AnimClose();
      });
  // What was checked is no longer what she wears.
  RegisterBind(dressup.Bind<&DressupViewModel::LookChanged>(this, [this] { AnimClose(); }));
}

bool DetailPanelViewModel::IsComplete() const {
  return std::ranges::all_of(challenge_.Requirements, [](const auto& row) { return row->IsMetRequirement; });
}

std::string DetailPanelViewModel::TimeLeft() const { return ::TimeLeft(challenge_.Closes); }
int DetailPanelViewModel::Price(CurrencyType currency) const { return TotalPrice(notOwned_, currency); }
std::shared_ptr<Tovani::KIV::DB::DealTheme> DetailPanelViewModel::Deal() const {
  const auto& context = dressup_->Context();
  return DealService::GetDealTheme(context ? context->TargetDealThemeId() : 0);
}

void DetailPanelViewModel::OnSubmitBtnClicked() {
  SoundManager::Instance()->Play(SoundTag::NormalButton, true);
  UIViewController::Instance().CloseView(this, true);
  dressup_->GotoContestSnapShot();
}

void DetailPanelViewModel::OnNoBtnClicked() {
  SoundManager::Instance()->Play(SoundTag::NormalButton, true);
  dressup_->UserEquipmentClicked();
  AnimClose();
}

// The panel stays open behind it, until what was bought is hers.
void DetailPanelViewModel::OnDealButtonClicked() { dressup_->OnDealBtnClicked(); }

// Nothing is paid before the player has enough of both. What belongs to a deal is sold there only.
void DetailPanelViewModel::OnBuyBtnClicked() {
  AnimClose();
  const auto fromDeal = std::ranges::find_if(notOwned_, [](const auto& product) { return product->IsUsageDealProduct(); });
  if (fromDeal != notOwned_.end()) return DealService::Show(**fromDeal);
  if (!Charge(challenge_.Place, Money(Price(CurrencyType::CURRENCY_COIN), Price(CurrencyType::CURRENCY_GEM), 0))) return;
  for (const auto& product : std::exchange(notOwned_, {})) KeepBoughtProduct(*product, product->Amount);
  OnSubmitBtnClicked();
}

void DetailPanelView::FinishInit() {
  DetailPanelViewModel& model = ViewModel();
  const auto& challenge = model.Shown();
  Title->SetText(challenge.Title);
  Description->SetText(challenge.Description);
  Follow<&DetailPanelViewModel::TimeLeft>([this](const std::string& left) {
    Timer->SetText(left);
    TimerContainer->SetActive(!left.empty());
  });
  RequirementList->ShowItems(challenge.Requirements);
  ShowSection(*BonusSection, *BonusList, *BonusCount, challenge.Bonuses);
  ShowSection(*RestrictionSection, *RestrictionList, *RestrictionCount, challenge.Restrictions);
  CareerHintList->ShowItems(challenge.Hints);
  SubmitBtn->SetLabel(challenge.SubmitText);
  ShowActions();
  Follow<&UserData::DealThemeObjectList>(Player(), [this] { DealService::ShowLink(*DealButton, ViewModel().Deal()); });
  ConnectScrolling();
  OnTap<&DetailPanelView::StyleLookBtn>([this] { Leave(); });
  OnTap<&DetailPanelView::IncompleteBtn>([this] { Leave(); });
  OnTap<&DetailPanelView::SubmitBtn>([&model] { model.OnSubmitBtnClicked(); });
  OnTap<&DetailPanelView::BuyBtn>([&model] { model.OnBuyBtnClicked(); });
  OnTap<&DetailPanelView::NoBtn>([&model] { model.OnNoBtnClicked(); });
  OnTap<&DetailPanelView::DealButton>([&model] { model.OnDealButtonClicked(); });
  RegisterBind(model.Bind<&DetailPanelViewModel::PlayClose>(this, [this] { Leave(); }));
}

void DetailPanelView::ShowSection(Object& section, ::RequirementList& list, ::Text& count, const RequirementList::Items& rows) {
  int matching = 0;
  for (const auto& row : rows) matching += row->FullfillCount;
  section.SetActive(!rows.empty());
  list.ShowItems(rows);
  count.SetText(matching > 0 ? Format("x{0}", matching) : "");
}

void DetailPanelView::ShowActions() {
  const DetailPanelViewModel& model = ViewModel();
  SubmitBtn->Owner().SetActive(model.ShowSubmitBtn());
  BuyItemContainer->SetActive(model.ShowBuyItem());
  IncompleteBtn->Owner().SetActive(!model.IsComplete() || (model.ShowBuyItem() && model.Shown().CanGoOnUnbought));
  IncompleteDescription->SetActive(!model.IsComplete());
  IncompleteBtn->SetStyle(model.ShowBuyItem() ? "quiet" : "secondary");
  if (model.ShowSubmitBtn() && model.Shown().HighlightsSubmit) UIEffectManager::Instance()->Highlight(SubmitBtn->Owner().UiRect(), false);
  const int missing = model.NotOwnedCount();
  const auto texts = GlobalNamingText();
  BuyMsg->SetText(Format(missing == 1 ? texts->BuyItemWhenSubmitMsg() : texts->BuyMultiItemWhenSubmitMsg(), missing));
  BuyBtn->SetLabel(missing == 1 ? texts->Buy() : texts->BuyAll());
  ShowPrice(CurrencyType::CURRENCY_COIN, *CoinContainer, *CoinText);
  ShowPrice(CurrencyType::CURRENCY_GEM, *GemContainer, *GemText);
}

void DetailPanelView::ShowPrice(CurrencyType currency, Object& container, ::Text& text) {
  const int price = ViewModel().Price(currency);
  container.SetActive(price > 0);
  text.SetText(ToText(price));
}

void DetailPanelView::ConnectScrolling() {
  const auto scrollTo = [this](float end) {
    return [this, end] {
      const auto move = [scroll = ScrollRect](float at) { scroll->SetVerticalNormalizedPosition(at); };
      Tween::To(this, [scroll = ScrollRect] { return scroll->VerticalNormalizedPosition(); }, move, end, ScrollSeconds);
    };
  };
  OnTap<&DetailPanelView::BtnScrollTop>(scrollTo(1));
  OnTap<&DetailPanelView::BtnScrollBottom>(scrollTo(0));
  ScrollRect->ValueChanged.Connect(this, [this](Vec2) { ShowScrollButtons(); });
  GameManager::Instance()->DelayFrame(2, Weakly(this, [this] { ShowScrollButtons(); }));  // then the layout has settled
}

void DetailPanelView::ShowScrollButtons() {
  const bool isLong = !ViewModel().Shown().Restrictions.empty() && ScrollRect->LargestOffset().y > 0;
  const bool isAbove = ScrollRect->VerticalNormalizedPosition() > 0.5f;
  BtnScrollTop->Owner().SetActive(isLong && !isAbove);
  BtnScrollBottom->Owner().SetActive(isLong && isAbove);
}

void DetailPanelView::MovePanel(float position) {
  if (isLeaving_) return;
  sliding_.Kill();
  sliding_ = SlidePanel(Positioner, position);
}

void DetailPanelView::Leave() {
  MovePanel(0);
  if (!std::exchange(isLeaving_, true)) sliding_.OnComplete([this] { UIViewController::Instance().CloseView(&ViewModel(), true); });
}
