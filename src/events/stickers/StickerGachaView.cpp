#include "events/stickers/StickerGachaView.h"

#include "engine/ui/LayoutType.h"
#include "events/stickers/SampleStickers.h"
#include "player/UserDataService.h"
#include "rewards/FewInTheMiddle.h"
#include "rewards/PayOut.h"
#include "shell/ServiceManager.h"
#include "ui/After.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<StickerGachaItem> registeredItem;
static const Registered<StickerGachaView> registered;
static const Sample<StickerGachaView> sample([](auto& view) {
  SampleStickers::Fill();
  view.ViewModel().Init(TransactionPlace::IAP, 9, "");
});

namespace {
constexpr float OpenSeconds = 2, MoveSeconds = 0.75f, FlipSeconds = 1.25f, LastSeconds = 0.2f;
constexpr float BetweenCards = 0.15f, FlySeconds = 0.5f;
}

// What she gets

void StickerGachaViewModel::Init(TransactionPlace place, int count, const std::string& payment) {
  place_ = place;
  count_ = count;
  payment_ = payment;
}

void StickerGachaViewModel::OnViewShowed() {
  BaseViewModel::OnViewShowed();
  drawn_ = Service<StickersService>()->GenerateRandomSticker(count_, payment_);
}

void StickerGachaViewModel::OnPressClaimAll() { UIViewController::Instance().CloseView(this); }
void StickerGachaViewModel::OnPressBuyMoreButton() { UIViewController::Instance().CloseView(this); }

void StickerGachaViewModel::Close() {
  if (SettlePayment(payment_)) Service<StickersService>()->GiveSticker(std::exchange(drawn_, {}));
  BaseViewModel::Close();
}

// The others stay owed.
void StickerGachaViewModel::OnPressCardToClaim(std::size_t index) {
  if (index >= drawn_.size() || !SettlePayment(payment_)) return;
  const auto claimed = drawn_[index];
  drawn_.erase(drawn_.begin() + std::ptrdiff_t(index));
  if (!drawn_.empty()) Owe(place_, {{RewardType::Sticker, int(drawn_.size())}}, payment_);
  Service<StickersService>()->GiveSticker(claimed->StickerId);
}

// How it looks

void StickerGachaItem::Setup(const std::shared_ptr<Tovani::KIV::DB::Sticker>& sticker) {
  stickerElement->ManualSet(sticker);
  stickerElement->Owner().SetActive(false), Back->SetActive(true);
}

// It comes forward, then it turns over.
Routine StickerGachaItem::AnimateFlipCenter() {
  const auto place = [this](float t) { Owner().SetLocalScale({0.6f + 0.4f * t, 0.6f + 0.4f * t, 1}); };
  Tween::Run(this, MoveSeconds, place).SetEase(Ease::OutQuad);
  co_await Seconds(MoveSeconds);
  const auto turn = [this](float t) {
    Owner().SetLocalScale({std::abs(1 - 2 * t), 1, 1});
    stickerElement->Owner().SetActive(t >= 0.5f), Back->SetActive(t < 0.5f);
  };
  Tween::Run(this, FlipSeconds / 2, turn).SetEase(Ease::InOutQuad);  // the other half is for looking at it
  co_await Seconds(FlipSeconds);
}

void StickerGachaView::FinishInit() {
  LayInTheMiddle(*CardList, int(ViewModel().RewardStickers().size()));
  OnTap<&StickerGachaView::RevealButton>([this] { OnPressRevealButton(); });
  OnTap<&StickerGachaView::SkipButton>([this] { StopRoutine(opening_), HideGachaPack(); });
  OnTap<&StickerGachaView::ClaimAllButton>([this] { OnPressClaimAll(); });
  OnTap<&StickerGachaView::BackButton>([this] { ViewModel().OnPressClaimAll(); });
}

void StickerGachaView::OnPressRevealButton() {
  RevealButton->Owner().SetActive(false), BackButton->Owner().SetActive(false), SkipButton->Owner().SetActive(true);
  opening_ = StartRoutine(AnimateOpeningPack());
}

Routine StickerGachaView::AnimateOpeningPack() {
  const auto sink = [this](float t) { Envelope->UiRect().AnchoredPosition.y = -300 * t; };
  Tween::Run(this, OpenSeconds, sink).SetEase(Ease::InOutQuad);
  co_await Seconds(OpenSeconds);
  for (const auto& sticker : ViewModel().RewardStickers()) {
    GachaItem->Setup(sticker);
    GachaItem->Owner().SetActive(true);
    co_await GachaItem->AnimateFlipCenter();
  }
  co_await Seconds(LastSeconds);
  HideGachaPack();
}

void StickerGachaView::HideGachaPack() {
  SkipButton->Owner().SetActive(false), MainLayer->SetActive(false), RevealLayer->SetActive(true);
  StickerElementListAdapter::Items cards;
  for (const auto& sticker : ViewModel().RewardStickers()) cards.push_back(std::make_shared<StickerElementViewModel>(sticker, true));
  CardList->ShowItems(cards);
}

// The cards fly off one after the other, then the screen closes.
void StickerGachaView::OnPressClaimAll() {
  ClaimAllButton->Owner().SetActive(false);
  float delay = 0;
  for (const auto& card : CardList->VisibleViews()) {
    const auto fly = [object = Ref(&card->Owner())](float t) { if (object) object->SetLocalScale({1 - t, 1 - t, 1}); };
    Tween::Run(this, FlySeconds, fly).SetEase(Ease::InQuad).SetDelay(delay += BetweenCards);
  }
  After(this, delay + FlySeconds, [this] { ViewModel().OnPressClaimAll(); });
}
