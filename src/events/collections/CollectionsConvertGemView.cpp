#include "events/collections/CollectionsConvertGemView.h"

#include "engine/ui/LayoutType.h"
#include "events/collections/CollectionsService.h"
#include "rewards/PayOut.h"
#include "shell/ServiceManager.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

namespace Pellida::CollectionsEvent {

static const Registered<CollectionsConvertGemView> registered;
static const Sample<CollectionsConvertGemView> sample([](auto&) {});

// All that were changed while it is open are paid together.
void CollectionsConvertGemViewModel::Convert(TransactionPlace place, int cardCount) {
  static constexpr const char* payment = "CardsToGems";
  Owe(place, {{RewardType::Gem, Service<CollectionsService>()->GetCollectionToGemConversion(cardCount)}}, payment);
  UIViewController::Instance().LoadView<CollectionsConvertGemView>([](auto&, auto& popup) { popup.Payment = payment; });
}

void CollectionsConvertGemViewModel::OnTap() { UIViewController::Instance().CloseView(this); }

void CollectionsConvertGemViewModel::Close() {
  if (!Payment.empty()) PayOutPayment(Payment, false, OnCloseRewardView);
  BaseViewModel::Close();
}

void CollectionsConvertGemView::FinishInit() {
  UIView::OnTap<&CollectionsConvertGemView::backButton>([this] { ViewModel().OnTap(); });
}

}  // namespace Pellida::CollectionsEvent
