#include "events/collections/CollectionsGachaView.h"

#include <algorithm>
#include <cmath>

#include "base/Needed.h"
#include "core/extensions/CollectionExtensions.h"
#include "engine/loop/Tween.h"
#include "events/collections/CollectionsConvertGemView.h"
#include "events/collections/SampleCollections.h"
#include "rewards/FewInTheMiddle.h"
#include "rewards/PayOut.h"
#include "rewards/RewardManager.h"
#include "shell/ServiceManager.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

namespace Pellida::CollectionsEvent {

static const Registered<CollectionsGachaCard> registeredCard;
static const Registered<CollectionsGachaList> registeredList;
static const Registered<CollectionsGachaView> registered;
static const Sample<CollectionsGachaView> sample([](auto& view) {
  SampleCollections::Fill();
  view.ViewModel().Init(TransactionPlace::IAP, 9, "");
});

static CollectionsService& Collections() { return Needed(Service<CollectionsService>().Get()); }
static constexpr float FlipSeconds = 0.3f;

// What she gets

void CollectionsGachaViewModel::Init(TransactionPlace place, int count, const std::string& payment) {
  place_ = place == TransactionPlace::NONE ? TransactionPlace::Collection : place;
  count_ = count;
  payment_ = payment;
}

void CollectionsGachaViewModel::OnViewShowed() {
  BaseViewModel::OnViewShowed();
  RandomizeCardRewards();
}

// Each collection that still needs cards is equally likely, and gets no more than it needs.
void CollectionsGachaViewModel::RandomizeCardRewards() {
  std::vector<int> all, needy;
  std::map<int, int> need;
  for (const auto& [id, collection] : Collections().CollectionsDict) {
    all.push_back(id);
    if ((need[id] = Collections().GetRemainingToCompleteCollection(id)) > 0) needy.push_back(id);
  }
  while (int(cards_.size()) < count_) {
    const int id = CollectionExtensions::GetRandom(needy.empty() ? all : needy);
    cards_.push_back(std::make_shared<GachaCardViewModel>(needy.empty() ? -id : id));
    cards_.back()->ParentViewModel = this;
    if (--need[id] == 0) std::erase(needy, id);
  }
}

bool CollectionsGachaViewModel::IsAllClaimed() const { return std::ranges::all_of(cards_, &GachaCardViewModel::IsClaimed); }

// The others stay owed. What no collection needs becomes gems, which are owed in the same frame.
void CollectionsGachaViewModel::Claim(const CollectionsGachaList::Items& cards) {
  std::vector<int> collections;
  for (const auto& card : cards)
    if (!std::exchange(card->IsClaimed, true)) collections.push_back(card->CollectionId);
  if (collections.empty()) return;
  OnPropertyChanged<&CollectionsGachaViewModel::IsAllClaimed>();
  if (!SettlePayment(payment_)) return;
  const auto left = std::ranges::count(cards_, false, &GachaCardViewModel::IsClaimed);
  if (left > 0) Owe(place_, {{RewardType::CollectionCard, int(left)}}, payment_);
  const auto surplus = std::erase_if(collections, [](int id) { return id < 0; });
  if (surplus > 0) CollectionsConvertGemViewModel::Convert(place_, int(surplus));
  Collections().EarnCollectionCards(collections, place_);
}

void CollectionsGachaViewModel::OnPressCardToClaim(int index) { Claim({cards_.at(std::size_t(index))}); }
void CollectionsGachaViewModel::OnPressClaimAll() { Claim(cards_); }
void CollectionsGachaViewModel::OnPressBuyMoreButton() { UIViewController::Instance().CloseView(this); }
void CollectionsGachaViewModel::Close() { Claim(cards_), BaseViewModel::Close(); }

// How it looks

void CollectionsGachaCard::ShowItem() {
  const int id = ViewModel().CollectionId;
  const bool isFlipped = ViewModel().IsFlipped;
  if (id > 0) RewardManager::SetRewardImage({RewardType::CollectionCard, 1, id}, cardIcon, {});
  else RewardManager::SetRewardImage({RewardType::Gem, 1}, cardIcon, {});
  Name->SetText(id > 0 ? Collections().CollectionsDict.at(id)->EventName() : ToText(Collections().GetCollectionToGemConversion(1)));
  wildCardCover->SetActive(!isFlipped);
  OnTap<&CollectionsGachaCard::Body>([this] {
    if (ViewModel().IsFlipped) return;
    Flipfront();
    ViewModel().GetParentViewModel<CollectionsGachaViewModel>()->OnPressCardToClaim(VMIndex);
  });
}

void CollectionsGachaCard::Flipfront() {
  if (std::exchange(ViewModel().IsFlipped, true)) return;
  Tween::Run(this, FlipSeconds, [this](float t) {
    Body->Owner().SetLocalScale({std::abs(1 - 2 * t), 1, 1});
    if (t >= 0.5f) wildCardCover->SetActive(false);
  });
}

void CollectionsGachaView::FinishInit() {
  OnTap<&CollectionsGachaView::revealButton>([this] { Reveal(); });
  OnTap<&CollectionsGachaView::collectButton>([this] { Reveal(), OnPressClaimAll(); });
  OnTap<&CollectionsGachaView::claimAllButton>([this] { OnPressClaimAll(); });
  OnTap<&CollectionsGachaView::buyMoreButton>([this] { ViewModel().OnPressBuyMoreButton(); });
  Follow<&CollectionsGachaViewModel::CardCount>(cardCountTMP);
  LayInTheMiddle(*cardLayer, ViewModel().CardCount());
  Follow<&CollectionsGachaViewModel::RewardCards>(cardLayer);
  Follow<&CollectionsGachaViewModel::IsAllClaimed>([this](bool isDone) {
    claimAllButton->Owner().SetActive(!isDone), buyMoreButton->Owner().SetActive(isDone);
  });
}

void CollectionsGachaView::Reveal() { mainLayer->SetActive(false), revealLayer->SetActive(true); }

void CollectionsGachaView::OnPressClaimAll() {
  for (const auto& card : cardLayer->VisibleViews()) card->Flipfront();
  for (const auto& card : ViewModel().RewardCards()) card->IsFlipped = true;
  ViewModel().OnPressClaimAll();
}

}  // namespace Pellida::CollectionsEvent
