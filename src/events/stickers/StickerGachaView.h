#pragma once
#include "events/stickers/StickerElementView.h"
#include "startup/Entrance.h"

class StickerGachaViewModel : public BaseViewModel {
 public:
  using Stickers = StickersService::Stickers;
  const Stickers& RewardStickers() const { return drawn_; }

  void Init(TransactionPlace place, int count, const std::string& payment);
  void OnViewShowed() override;
  void OnPressClaimAll();
  void OnPressCardToClaim(std::size_t index);
  void OnPressBuyMoreButton();
  void Close() override;  // gives them, however the screen was left

 private:
  TransactionPlace place_ = TransactionPlace::NONE;
  int count_ = 0;
  std::string payment_;  // under which the pack is owed
  Stickers drawn_;
};

// The card in front of the pack, on which one sticker after the other is turned over.
class StickerGachaItem : public Component {
 public:
  Ref<StickerElementView> stickerElement;
  Ref<Object> Back;
  struct Fields : FieldList<&StickerGachaItem::stickerElement, &StickerGachaItem::Back> {};

  void Setup(const std::shared_ptr<Tovani::KIV::DB::Sticker>& sticker);
  Routine AnimateFlipCenter();
};

// An envelope on the cutting table, and what comes out of it.
class StickerGachaView : public UIView<StickerGachaViewModel>, public IStage {
 public:
  static constexpr UILayer Layer = UILayer::Overlay;

  Ref<Button> RevealButton, SkipButton, ClaimAllButton, BackButton;
  Ref<Object> MainLayer, RevealLayer, Envelope;
  Ref<StickerGachaItem> GachaItem;
  Ref<StickerElementListAdapter> CardList;
  struct Fields : ViewFields<&StickerGachaView::RevealButton, &StickerGachaView::SkipButton, &StickerGachaView::ClaimAllButton,
                             &StickerGachaView::BackButton, &StickerGachaView::MainLayer, &StickerGachaView::RevealLayer,
                             &StickerGachaView::Envelope, &StickerGachaView::GachaItem, &StickerGachaView::CardList> {};

  void FinishInit() override;

 private:
  void OnPressRevealButton();
  Routine AnimateOpeningPack();
  void HideGachaPack();
  void OnPressClaimAll();

  Routines::Id opening_ = 0;
};
