#include "events/collections/CollectionsView.h"

#include <algorithm>
#include <functional>

#include "base/Needed.h"
#include "contest/ContestView.h"
#include "data/GlobalNamingText.h"
#include "events/collections/CollectionsPlayView.h"
#include "events/collections/SampleCollections.h"
#include "player/UserDataService.h"
#include "rewards/RewardManager.h"
#include "shell/ServiceManager.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

namespace Pellida::CollectionsEvent {

static CollectionsService& Collections() { return Needed(Service<CollectionsService>().Get()); }

static const Registered<CollectionsCardElementView> registeredCard;
static const Registered<CollectionsCardElementListAdapter> registeredList;
static const Registered<CollectionsView> registered;
static const Sample<CollectionsView> sample([](auto&) { SampleCollections::Fill(); });
static const LobbyButtons buttons([](ContestView& lobby) {
  if (!Service<CollectionsService>().Get()) return;
  lobby.Follow<&CollectionsService::IsEnable>(Collections(), [&lobby](bool isOn) {
    Collections().OpenNextPack();
    if (isOn) lobby.AddDynamicButton("Collections", "icon-weather-night", [] { UIViewController::Instance().LoadView<CollectionsView>(); });
  });
});

static float Percent(int part, int whole) { return whole > 0 ? 100 * float(part) / float(whole) : 0; }

// One collection

std::string CollectionsCardElementViewModel::TimeLeftStr() const {
  return CollectionData->SeasonalStartDateTime == DateTime() ? "" : UIViewController::Instance().GetTimeDisplay(CollectionData->TimeLeft());
}

void CollectionsCardElementViewModel::OnViewUpdate() {
  UICollectionViewModel::OnViewUpdate();
  OnPropertyChanged<&CollectionsCardElementViewModel::TimeLeftStr>();
}

void CollectionsCardElementViewModel::OnPressCard() {
  UIViewController::Instance().LoadView<CollectionsPlayView>([collection = CollectionData](auto&, auto& game) {
    game.SetupCollection(collection);
  });
}

void CollectionsCardElementView::ShowItem() {
  const Collection& collection = *ViewModel().CollectionData;
  CustomBinding<RawImage>::OnValueChanged(*bannerImage, collection.BannerPath(), {});
  RewardManager::SetRewardImage({RewardType::CollectionCard, 1, collection.CollectionId}, cardImage, {});
  collectionTMP->SetText(collection.EventName());
  Follow<&CollectionsCardElementViewModel::TimeLeftStr>(timeLeftTMP);
  timeLeftBox->SetActive(!ViewModel().TimeLeftStr().empty());
  OnTap<&CollectionsCardElementView::cardButton>([this] { ViewModel().OnPressCard(); });
  Follow<&UserData::UserCollectionCard>(Player(), [this] { ShowCards(); });
  Follow<&UserData::UserLastCollectionCards>(Player(), [this] { ShowCards(); });
  Follow<&UserData::UserCollectionContentsList>(Player(), [this] { ShowProgress(); });
}

void CollectionsCardElementView::ShowCards() {
  const int id = ViewModel().CollectionData->CollectionId, count = Collections().GetCollectionCardCount(id);
  const int newCards = count - Collections().GetLastCollectionCardCount(id);
  cardCountTMP->SetText(ToText(count));
  newBadge->SetActive(newCards > 0);
  newCountTMP->SetText(ToText(newCards));
}

void CollectionsCardElementView::ShowProgress() {
  const Collection& collection = *ViewModel().CollectionData;
  const int owned = Collections().GetCollectionContentsOwnedInCollection(collection.CollectionId), total = collection.ItemCount();
  progressTMP->SetText(Format("{0}/{1}", owned, total));
  progressFill->SetProgress(Percent(owned, total));
  progressFill->Owner().SetActive(owned < total), completeTick->SetActive(owned >= total);
}

// All of them

int CollectionsViewModel::NewNotifCount() const {
  int count = 0;
  for (const auto& [id, collection] : Collections().CollectionsDict)
    count += Collections().GetCollectionCardCount(id) - Collections().GetLastCollectionCardCount(id);
  return count;
}

int CollectionsViewModel::CompletionCount() const {
  int count = 0;
  for (const auto& [id, collection] : Collections().CollectionsDict) count += Collections().GetCollectionContentsOwnedInCollection(id);
  return count;
}

int CollectionsViewModel::CompletionTotalCount() const {
  int count = 0;
  for (const auto& [id, contents] : Collections().CollectionContentListDict) count += int(contents.size());
  return count;
}

int CollectionsViewModel::CollectionCount() const {
  return int(std::ranges::count_if(Collections().CollectionsDict, [](const auto& one) {
    return Collections().GetCollectionContentsOwnedInCollection(one.first) > 0;
  }));
}

void CollectionsViewModel::OnViewShowing() {
  BaseViewModel::OnViewShowing();
  CreateCollectionCardPacks();
}

void CollectionsViewModel::CreateCollectionCardPacks() {
  std::vector<std::shared_ptr<Collection>> sorted;
  for (const auto& [id, collection] : Collections().CollectionsDict) sorted.push_back(collection);
  const auto owned = [](const auto& one) { return Collections().GetCollectionContentsOwnedInCollection(one->CollectionId); };
  if (sorting_ == CollectionSorting::ByCompletion) std::ranges::stable_sort(sorted, std::greater(), owned);
  else std::ranges::stable_sort(sorted, std::greater(), &Collection::SeasonalStartDateTime);
  cards_.clear();
  for (const auto& collection : sorted) cards_.push_back(std::make_shared<CollectionsCardElementViewModel>(collection));
  OnPropertyChanged<&CollectionsViewModel::CollectionCardList>();
}

void CollectionsViewModel::OnPressSortButton() {
  sorting_ = sorting_ == CollectionSorting::ByNewest ? CollectionSorting::ByCompletion : CollectionSorting::ByNewest;
  OnPropertyChanged<&CollectionsViewModel::CardSorting>();
  CreateCollectionCardPacks();
}

void CollectionsViewModel::OnPressBackButton() { UIViewController::Instance().CloseView(this); }

void CollectionsView::FinishInit() {
  OnTap<&CollectionsView::backButton>([this] { ViewModel().OnPressBackButton(); });
  OnTap<&CollectionsView::sortButton>([this] { ViewModel().OnPressSortButton(); });
  Follow<&CollectionsViewModel::CollectionCardList>(collectionsCardElementListAdapter);
  Follow<&CollectionsViewModel::CardSorting>([this](CollectionsViewModel::CollectionSorting sorting) {
    const auto texts = GlobalNamingText();
    sortingTMP->SetText(sorting == CollectionsViewModel::CollectionSorting::ByNewest ? texts->ByNewest() : texts->ByCompletion());
  });
  Follow<&UserData::UserCollectionCard>(Player(), [this] { ShowNewCards(); });
  Follow<&UserData::UserLastCollectionCards>(Player(), [this] { ShowNewCards(); });
  Follow<&UserData::UserCollectionContentsList>(Player(), [this] { ShowCompletion(); });
}

void CollectionsView::ShowNewCards() {
  const int count = ViewModel().NewNotifCount();
  newBadge->SetActive(count > 0);
  newCountTMP->SetText(ToText(count));
}

void CollectionsView::ShowCompletion() {
  const int owned = ViewModel().CompletionCount(), total = ViewModel().CompletionTotalCount();
  completionProgressTMP->SetText(Format("{0} / {1}", owned, total));
  collectionsFoundTMP->SetText(Format("{0} / {1}", ViewModel().CollectionCount(), Collections().CollectionsDict.size()));
  progressRect->SetProgress(Percent(owned, total));
}

}  // namespace Pellida::CollectionsEvent
