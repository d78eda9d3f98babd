#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "events/stickers/StickersService.h"
#include "shell/ServiceManager.h"
#include "ui/lists/ElementGridAdapter.h"

class StickerElementViewModel : public UICollectionViewModel {
 public:
  explicit StickerElementViewModel(std::shared_ptr<Tovani::KIV::DB::Sticker> sticker, bool isPrize = false)
      : StickerData(std::move(sticker)), IsPrize(isPrize) {}
  const std::shared_ptr<Tovani::KIV::DB::Sticker> StickerData;
  const bool IsPrize;  // she is about to get it

  int Duplicates() const { return Service<StickersService>()->GetOwnedStickerCount(StickerData->StickerId) - 1; }
  bool IsOwned() const { return Duplicates() >= 0; }
  void OnPressCard();
};

// A sample of cloth, taped into the book, or the place where it is missing.
class StickerElementView : public UICollectionView<StickerElementViewModel> {
 public:
  Ref<Button> CardButton;
  Ref<Image> StickerImage;
  Ref<::Text> Title, DuplicatesText;
  Ref<Object> ActiveGroup, InactiveGroup, NewBadge, PrizeCard;
  std::vector<Ref<Object>> Stars;
  struct Fields : ViewFields<&StickerElementView::CardButton, &StickerElementView::StickerImage, &StickerElementView::Title,
                             &StickerElementView::DuplicatesText, &StickerElementView::ActiveGroup, &StickerElementView::InactiveGroup,
                             &StickerElementView::NewBadge, &StickerElementView::PrizeCard, &StickerElementView::Stars> {};

  void ShowItem() override;
  void ManualSet(const std::shared_ptr<Tovani::KIV::DB::Sticker>& sticker);  // a prize, outside of a list

 private:
  void ShowCopies();

  std::unique_ptr<StickerElementViewModel> prize_;
};

class StickerElementListAdapter : public ElementGridAdapter<StickerElementView> {};
