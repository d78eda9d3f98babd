#include "shop/UserEquipmentView.h"

#include "avatar/CharacterManager.h"
#include "base/Needed.h"
#include "core/extensions/RectTransformExtensions.h"
#include "data/GlobalNamingText.h"
#include "dressup/DressupViewModel.h"
#include "dressup/IDressupContext.h"
#include "dressup/SlidePanel.h"
#include "engine/ui/Theme.h"
#include "player/UserDataService.h"
#include "ui/Sample.h"
#include "ui/UIEffectManager.h"
#include "ui/UIViewController.h"

static const Registered<UserEquipmentView> registered;
static const Sample<UserEquipmentView> sample([](auto& view) {
  UIViewController::Instance().TopOffset = Theme::Instance().Length("top bar");
  static DressupViewModel dressup;
  BaseViewModel::UserDataService()->RemoveFromOwnedItem(CharacterManager::Instance()->GetEquippedItemIds());
  Player().SetCompletedCareer(1);
  CharacterManager::Instance()->SetDefaultItems();
  view.ViewModel().Init(dressup);
});

void UserEquipmentView::FinishInit() {
  UserEquipmentViewModel& model = ViewModel();
  RectTransformExtensions::Top(&RectTransform(), -UIViewController::Instance().TopOffset);
  OnTap<&UserEquipmentView::BackBtn>([&model] { model.OnBackClicked(); });
  OnTap<&UserEquipmentView::BuyBtn>([&model] { model.OnBuyBtnClicked(); });
  Follow<&UserEquipmentViewModel::ProductVMList>(ProductListView);
  NothingWorn->SetActive(model.ProductVMList().empty());
  Follow<&UserEquipmentViewModel::NotOwnedItem>([this] { ShowOffer(); });
  Follow<&DressupViewModel::Hint>(Needed(model.Dressup), [this](DressupHint hint) {
    const auto effects = UIEffectManager::Instance();
    auto& target = BackBtn->Owner().UiRect();
    if (hint == DressupHint::LeaveWornItems)
      effects->Highlight(target, false, {true, true, [button = BackBtn] { button->Click(); }, nullptr});
    else if (effects->IsHightlightTarget(*BackBtn)) effects->DisableHighlight(target);
  });
}

// Beginners dress her for challenges without a thought of money: their first looks are photographed as they are.
void UserEquipmentView::ShowOffer() {
  const UserEquipmentViewModel& model = ViewModel();
  const int count = int(model.NotOwnedItem().size()), coins = model.Total(CurrencyType::CURRENCY_COIN),
            gems = model.Total(CurrencyType::CURRENCY_GEM);
  ProductListView->UpdateVisibleTiles();
  const auto player = BaseViewModel::UserDataService();
  const auto& context = model.Dressup->Context();
  const bool isForSale =
      !context || !context->Career() || (player->CompletedCareer() >= 1 && player->SubmittedChallengeCount() > 1);
  BuyItemContainer->SetActive(count > 0 && isForSale);
  const auto texts = GlobalNamingText();
  BuyMsg->SetText(Format(count == 1 ? texts->BuyItemWhenSubmitMsg() : texts->BuyMultiItemWhenSubmitMsg(), count));
  BuyBtn->SetLabel(count == 1 ? texts->Buy() : texts->BuyAll());
  CoinContainer->SetActive(coins > 0);
  GemContainer->SetActive(gems > 0);
  CoinText->SetText(ToText(coins));
  GemText->SetText(ToText(gems));
}

void UserEquipmentView::MovePanel(float position) {
  sliding_.Kill();
  sliding_ = SlidePanel(Positioner, position);
}
