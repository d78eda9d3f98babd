#include "events/collections/CollectionsBuyVouchersView.h"

#include <algorithm>
#include <cmath>

#include "base/Needed.h"
#include "base/Parse.h"
#include "data/LookUp.h"
#include "events/collections/SampleCollections.h"
#include "rewards/Charge.h"
#include "rewards/PayOut.h"
#include "rewards/RewardManager.h"
#include "shell/ServiceManager.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

namespace Pellida::CollectionsEvent {

static const Registered<VoucherElementView> registeredOffer;
static const Registered<VoucherList> registeredList;
static const Registered<CollectionsBuyVouchersView> registered;
static const Sample<CollectionsBuyVouchersView> sample([](auto& view) { view.ViewModel().CollectionData = SampleCollections::Fill(); });

namespace {

struct Prices {
  float PerCard, For3, For9;

  int Of(int count) const {
    const float full = float(count) * PerCard;
    return int(std::nearbyint(count >= 9 ? For9 * full : count >= 3 ? For3 * full : full));
  }
};

// Above 0. Cards are never sold for nothing because a setting is missing.
float Setting(const std::string& name) {
  const auto& settings = Service<CollectionsService>()->CollectionConfigsDict;
  const auto setting = settings.find(name);
  const float value = setting == settings.end() ? 0 : ParseFloat(setting->second).value_or(0);
  if (!(value > 0)) LogError("No cards are sold: " + name + " must be above 0");
  return value;
}

}  // namespace

void CollectionsBuyVouchersViewModel::OnViewShowed() {
  BaseViewModel::OnViewShowed();
  const Prices prices{Setting("SpecificCollectionGemCostPerCard"), Setting("AdditionalDiscountFor3Cards"),
                      Setting("AdditionalDiscountFor9to12Cards")};
  const auto& settings = Service<CollectionsService>()->CollectionConfigsDict;
  const auto counts = settings.find("SpecificCollectionSalesAmount");
  if (counts == settings.end()) return LogError("No cards are sold: SpecificCollectionSalesAmount is missing");
  if (!(prices.PerCard > 0 && prices.For3 > 0 && prices.For9 > 0)) return;
  for (const int count : NumbersIn(counts->second))
    if (count > 0) offers_.push_back(std::make_shared<VoucherViewModel>(count, prices.Of(count)));
  for (const auto& offer : offers_) offer->ParentViewModel = this;
  SetupCardItems();
}

void CollectionsBuyVouchersViewModel::SetupCardItems() {
  const int needed = Service<CollectionsService>()->GetRemainingToCompleteCollection(Needed(CollectionData).CollectionId);
  for (const auto& offer : offers_) offer->IsEnabled &= offer->Count <= needed;
  OnPropertyChanged<&CollectionsBuyVouchersViewModel::Offers>();
}

bool CollectionsBuyVouchersViewModel::HasOffers() const { return std::ranges::any_of(offers_, &VoucherViewModel::IsEnabled); }

void CollectionsBuyVouchersViewModel::OnPressItem(int index) {
  const VoucherViewModel& offer = *offers_.at(std::size_t(index));
  if (!offer.IsEnabled || !Charge(TransactionPlace::Collection, {{RewardType::Gem, offer.Price}})) return;
  PayOut(TransactionPlace::Collection, {{RewardType::CollectionCard, offer.Count, Needed(CollectionData).CollectionId}}, false,
         Weakly(this, [this] { SetupCardItems(); }));
}

void CollectionsBuyVouchersViewModel::OnPressCloseButton() { UIViewController::Instance().CloseView(this); }

void VoucherElementView::ShowItem() {
  const VoucherViewModel& offer = ViewModel();
  const auto shop = offer.GetParentViewModel<CollectionsBuyVouchersViewModel>();
  RewardManager::SetRewardImage({RewardType::CollectionCard, 1, Needed(shop->CollectionData).CollectionId}, Icon, {});
  Count->SetText(Format("x{0}", offer.Count));
  button->SetLabel(ToText(offer.Price));
  button->Interactable = offer.IsEnabled;
  button->SetStyle(offer.IsEnabled ? "small secondary" : "small disabled");
  OnTap<&VoucherElementView::button>([shop, index = VMIndex] { shop->OnPressItem(index); });
}

void CollectionsBuyVouchersView::FinishInit() {
  OnTap<&CollectionsBuyVouchersView::ExitButton>([this] { ViewModel().OnPressCloseButton(); });
  Title->SetText(Needed(ViewModel().CollectionData).EventName());
  Follow<&CollectionsBuyVouchersViewModel::Offers>([this](const VoucherList::Items& offers) {
    buyLayer->ShowItems(offers);
    buyLayer->Owner().SetActive(ViewModel().HasOffers()), noVoucherLayer->SetActive(!ViewModel().HasOffers());
  });
}

}  // namespace Pellida::CollectionsEvent
