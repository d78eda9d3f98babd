#pragma once
#include "engine/ui/RawImage.h"
#include "events/collections/CollectionsBingoCardGrid.h"
#include "rewards/RewardData.h"
#include "startup/Entrance.h"

namespace Pellida::CollectionsEvent {

class CollectionsPlayViewModel : public BaseViewModel {
 public:
  const std::shared_ptr<Collection>& CollectionData() const { return collection_; }
  void SetupCollection(std::shared_ptr<Collection> collection);
  CollectionsHand::Items CollectionContentList() const;  // a card or a cell for each
  int CollectionCardCount() const;
  bool IsCompleted() const;
  bool CanShowLeftButton() const { return bool(Neighbour(-1)); }
  bool CanShowRightButton() const { return bool(Neighbour(1)); }

  // Costs a card. All that the pick brings is hers in this frame, or owed to her; the screen only shows it.
  bool OnPickCard(const CollectionContent& content);
  const std::optional<BingoType>& Bingo() const { return bingo_; }  // of the last pick

  void OnViewShowed() override;
  void OnPressCollectButton();
  void OnPressLeftButton() { SetupCollection(Neighbour(-1)); }
  void OnPressRightButton() { SetupCollection(Neighbour(1)); }
  void OnPressInfoButton();
  void OnPressCardBuyButton();
  void OnPressBackButton();
  void Close() override;

 private:
  std::shared_ptr<Collection> Neighbour(int step) const;

  std::shared_ptr<Collection> collection_;
  std::optional<BingoType> bingo_;
  std::vector<RewardData> received_;  // since the last time that she collected
};

// The game with the cards of one collection: they are shuffled, and each that is turned over wins its piece.
class CollectionsPlayView : public UIView<CollectionsPlayViewModel>, public IStage {
 public:
  static constexpr UILayer Layer = UILayer::Overlay;
  using PlayViewState = CollectionsEvent::PlayViewState;

  Ref<Button> backButton, cardBuyButton, playButton, collectButton, leftButton, rightButton, infoButton;
  Ref<Object> inputBlocker, bingoNotif, bingoCongrats;
  Ref<Image> cardImageIcon, flyer;
  Ref<RawImage> bingoImageIcon;
  Ref<::Text> cardCountTMP, titleTMP, messageTMP;
  Ref<CollectionsBingoCardGrid> bingoGrid;
  Ref<CollectionsHand> playCardContent;
  struct Fields : ViewFields<&CollectionsPlayView::backButton, &CollectionsPlayView::cardBuyButton, &CollectionsPlayView::playButton,
                             &CollectionsPlayView::collectButton, &CollectionsPlayView::leftButton, &CollectionsPlayView::rightButton,
                             &CollectionsPlayView::infoButton, &CollectionsPlayView::inputBlocker, &CollectionsPlayView::bingoNotif,
                             &CollectionsPlayView::bingoCongrats, &CollectionsPlayView::cardImageIcon, &CollectionsPlayView::flyer,
                             &CollectionsPlayView::bingoImageIcon, &CollectionsPlayView::cardCountTMP, &CollectionsPlayView::titleTMP,
                             &CollectionsPlayView::messageTMP, &CollectionsPlayView::bingoGrid, &CollectionsPlayView::playCardContent> {};

  void FinishInit() override;
  PlayViewState CurrentState() const { return state_; }
  void SetPlayViewState(PlayViewState state);

 private:
  void CreatePlayCards();
  void ShowCardCount();
  void SetButtons(bool canPlay, bool isPicking, bool canPage);
  void OnPressPlayButton();
  void OnPressCollectButton();
  void OnPickCard(CollectionsPlayCard& card);
  Routine ShuffleCards();
  Routine ShowPick(CollectionContent content, std::optional<BingoType> bingo);

  PlayViewState state_ = PlayViewState::Play;
  Routines::Id pick_ = 0;
};

}  // namespace Pellida::CollectionsEvent
