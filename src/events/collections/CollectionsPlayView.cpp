#include "events/collections/CollectionsPlayView.h"

#include "base/Needed.h"
#include "core/extensions/CollectionExtensions.h"
#include "data/GlobalNamingText.h"
#include "events/collections/SampleCollections.h"
#include "player/UserDataService.h"
#include "rewards/RewardManager.h"
#include "shell/SoundManager.h"
#include "ui/Sample.h"

namespace Pellida::CollectionsEvent {

static const Registered<CollectionsPlayView> registered;
static const Sample<CollectionsPlayView> sample([](auto& view) { view.ViewModel().SetupCollection(SampleCollections::Fill()); });

void CollectionsPlayView::FinishInit() {
  OnTap<&CollectionsPlayView::backButton>([this] { ViewModel().OnPressBackButton(); });
  OnTap<&CollectionsPlayView::cardBuyButton>([this] { ViewModel().OnPressCardBuyButton(); });
  OnTap<&CollectionsPlayView::infoButton>([this] { ViewModel().OnPressInfoButton(); });
  OnTap<&CollectionsPlayView::leftButton>([this] { ViewModel().OnPressLeftButton(); });
  OnTap<&CollectionsPlayView::rightButton>([this] { ViewModel().OnPressRightButton(); });
  OnTap<&CollectionsPlayView::playButton>([this] { OnPressPlayButton(); });
  OnTap<&CollectionsPlayView::collectButton>([this] { OnPressCollectButton(); });
  Follow<&CollectionsPlayViewModel::CollectionData>([this] { CreatePlayCards(); });
  Follow<&CollectionsPlayViewModel::CollectionCardCount>([this] { ShowCardCount(); });
}

void CollectionsPlayView::CreatePlayCards() {
  const Collection& collection = Needed(ViewModel().CollectionData());
  titleTMP->SetText(collection.EventName());
  CustomBinding<RawImage>::OnValueChanged(*bingoImageIcon, collection.BannerPath(), {});
  RewardManager::SetRewardImage({RewardType::CollectionCard, 1, collection.CollectionId}, cardImageIcon, {});
  bingoGrid->ShowItems(ViewModel().CollectionContentList());
  playCardContent->ShowItems(ViewModel().CollectionContentList());
  for (const auto& card : playCardContent->Rows()) card->OnPressCard = [this, card] { OnPickCard(*card); };
  SetPlayViewState(ViewModel().IsCompleted() ? PlayViewState::Completed : PlayViewState::Play);
  ShowCardCount();
}

void CollectionsPlayView::ShowCardCount() {
  const int count = ViewModel().CollectionCardCount();
  cardCountTMP->SetText(ToText(count));
  const bool isPicking = state_ == PlayViewState::Picking || state_ == PlayViewState::Collect || state_ == PlayViewState::Animating;
  const std::string pick = count == 1 ? GlobalNamingText()->Read("PickOneCard", "Pick a Card") : GlobalNamingText()->PickCards();
  if (isPicking) messageTMP->SetText(count > 0 ? Format(pick, count) : "");
}

void CollectionsPlayView::SetButtons(bool canPlay, bool isPicking, bool canPage) {
  playButton->Owner().SetActive(canPlay);
  collectButton->Owner().SetActive(isPicking);
  leftButton->Owner().SetActive(canPage && ViewModel().CanShowLeftButton());
  rightButton->Owner().SetActive(canPage && ViewModel().CanShowRightButton());
}

void CollectionsPlayView::SetPlayViewState(PlayViewState state) {
  using enum PlayViewState;
  state_ = state;
  for (const auto& card : playCardContent->Rows()) card->SetupFromPlayViewState(state);
  inputBlocker->SetActive(state != Picking && state != Collect);
  collectButton->Interactable = state == Collect;
  collectButton->SetStyle(state == Collect || state == Animating ? "primary" : "disabled");
  if (state == Animating) return;
  SetButtons(state == Play, state == ShuffleAnimating || state == Picking || state == Collect, state == Play || state == Completed);
  if (state == Play) messageTMP->SetText(GlobalNamingText()->PlayBingoGame());
  else if (state == Completed) bingoGrid->RefreshGrid(), messageTMP->SetText(GlobalNamingText()->CollectionComplete());
  else if (state == ShuffleAnimating) messageTMP->SetText(""), StartRoutine(ShuffleCards());
  else ShowCardCount();
}

void CollectionsPlayView::OnPressPlayButton() {
  if (ViewModel().CollectionCardCount() < 1) ViewModel().OnPressCardBuyButton();
  else SetPlayViewState(PlayViewState::ShuffleAnimating);
}

void CollectionsPlayView::OnPressCollectButton() {
  SetPlayViewState(ViewModel().IsCompleted() ? PlayViewState::Completed : PlayViewState::Play);
  ViewModel().OnPressCollectButton();
}

// The cards move and keep their order. What is hers turns up when it has arrived.
Routine CollectionsPlayView::ShuffleCards() {
  const auto cards = playCardContent->Rows();
  std::vector<Vec2> places;
  for (const auto& card : cards) card->Flipback(), places.push_back(card->Owner().UiRect().LocalPosition());
  co_await Seconds(0.5f);
  for (const auto& card : cards) card->MoveTo(playCardContent->Owner().UiRect().Rect().Center());
  co_await Seconds(1);
  CollectionExtensions::Shuffle(places);
  for (std::size_t i = 0; i < cards.size(); ++i) {
    const auto arrive = [card = cards[i]] { if (card->ViewModel().IsOwned()) card->Flipfront(); };
    cards[i]->MoveTo(places[i], arrive);
    co_await Seconds(0.1f);
  }
  co_await Seconds(1);
  SetPlayViewState(PlayViewState::Picking);
}

void CollectionsPlayView::OnPickCard(CollectionsPlayCard& card) {
  const CollectionContent content = card.ViewModel().Content;
  if (!ViewModel().OnPickCard(content)) return;
  card.Flipfront();
  SoundManager::Instance()->Play(SoundTag::Item);
  SetPlayViewState(ViewModel().Bingo() ? PlayViewState::Animating : PlayViewState::Collect);
  StopRoutine(pick_);
  pick_ = StartRoutine(ShowPick(content, ViewModel().Bingo()));
}

Routine CollectionsPlayView::ShowPick(CollectionContent content, std::optional<BingoType> bingo) {
  co_await bingoGrid->OnSelectItem(content, flyer);
  if (!bingo) co_return;
  co_await bingoGrid->PlayBingoGlowAnim(content, *bingo);
  co_await Seconds(0.2f);
  SoundManager::Instance()->Play(SoundTag::LevelUp);
  bingoNotif->SetActive(true);
  if (ViewModel().IsCompleted()) {
    co_await Seconds(3);
    bingoNotif->SetActive(false), bingoCongrats->SetActive(true);
  }
  co_await Seconds(1);
  bingoNotif->SetActive(false), bingoCongrats->SetActive(false);
  CollectionsService::PayOutLines();
  SetPlayViewState(PlayViewState::Collect);
}

}  // namespace Pellida::CollectionsEvent
