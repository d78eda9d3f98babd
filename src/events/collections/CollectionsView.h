#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/RawImage.h"
#include "events/collections/CollectionsService.h"
#include "startup/Entrance.h"
#include "ui/lists/ElementGridAdapter.h"

namespace Pellida::CollectionsEvent {

class CollectionsCardElementViewModel : public UICollectionViewModel {
 public:
  explicit CollectionsCardElementViewModel(std::shared_ptr<Collection> collection) : CollectionData(std::move(collection)) {}
  const std::shared_ptr<Collection> CollectionData;

  std::string TimeLeftStr() const;  // nothing without a season
  void OnViewUpdate() override;
  void OnPressCard();
};

// A collection: how much of it she has, and her cards.
class CollectionsCardElementView : public UICollectionView<CollectionsCardElementViewModel> {
 public:
  Ref<Button> cardButton;
  Ref<RawImage> bannerImage;
  Ref<Image> cardImage;
  Ref<::ProgressBar> progressFill;
  Ref<::Text> cardCountTMP, collectionTMP, progressTMP, timeLeftTMP, newCountTMP;
  Ref<Object> timeLeftBox, newBadge, completeTick;
  struct Fields : ViewFields<&CollectionsCardElementView::cardButton, &CollectionsCardElementView::bannerImage,
                             &CollectionsCardElementView::cardImage, &CollectionsCardElementView::progressFill,
                             &CollectionsCardElementView::cardCountTMP, &CollectionsCardElementView::collectionTMP,
                             &CollectionsCardElementView::progressTMP, &CollectionsCardElementView::timeLeftTMP,
                             &CollectionsCardElementView::newCountTMP, &CollectionsCardElementView::timeLeftBox,
                             &CollectionsCardElementView::newBadge, &CollectionsCardElementView::completeTick> {};

  void ShowItem() override;

 private:
  void ShowCards();
  void ShowProgress();
};

class CollectionsCardElementListAdapter : public ElementGridAdapter<CollectionsCardElementView> {};

class CollectionsViewModel : public BaseViewModel {
 public:
  enum class CollectionSorting { ByNewest, ByCompletion };

  const CollectionsCardElementListAdapter::Items& CollectionCardList() const { return cards_; }
  CollectionSorting CardSorting() const { return sorting_; }
  int NewNotifCount() const;    // cards that she hasn't looked at
  int CompletionCount() const;  // pieces that are hers
  int CompletionTotalCount() const;
  int CollectionCount() const;  // collections of which she has a piece

  void OnViewShowing() override;
  void OnPressSortButton();
  void OnPressBackButton();

 private:
  void CreateCollectionCardPacks();

  CollectionSorting sorting_ = CollectionSorting::ByNewest;
  CollectionsCardElementListAdapter::Items cards_;
};

// All collections, and how far she is.
class CollectionsView : public UIView<CollectionsViewModel>, public IStage {
 public:
  static constexpr UILayer Layer = UILayer::Overlay;
  Ref<Button> backButton, sortButton;
  Ref<::ProgressBar> progressRect;
  Ref<::Text> sortingTMP, newCountTMP, completionProgressTMP, collectionsFoundTMP;
  Ref<Object> newBadge;
  Ref<CollectionsCardElementListAdapter> collectionsCardElementListAdapter;
  struct Fields : ViewFields<&CollectionsView::backButton, &CollectionsView::sortButton, &CollectionsView::progressRect,
                             &CollectionsView::sortingTMP, &CollectionsView::newCountTMP, &CollectionsView::completionProgressTMP,
                             &CollectionsView::collectionsFoundTMP, &CollectionsView::newBadge,
                             &CollectionsView::collectionsCardElementListAdapter> {};

  void FinishInit() override;

 private:
  void ShowCompletion();
  void ShowNewCards();
};

}  // namespace Pellida::CollectionsEvent
