#include "events/stickers/StickerElementView.h"

#include "base/Contains.h"
#include "engine/ui/LayoutType.h"
#include "events/stickers/StickerIndividualView.h"
#include "shell/ServiceManager.h"
#include "ui/UIViewController.h"

static const Registered<StickerElementView> registered;
static const Registered<StickerElementListAdapter> registeredList;

void StickerElementViewModel::OnPressCard() {
  UIViewController::Instance().LoadView<StickerIndividualView>([sticker = StickerData, isPrize = IsPrize](auto&, auto& alone) {
    alone.StickerData = sticker, alone.IsPrize = isPrize;
  });
}

void StickerElementView::ShowItem() {
  const Tovani::KIV::DB::Sticker& sticker = *ViewModel().StickerData;
  CustomBinding<Image>::OnValueChanged(*StickerImage, sticker.Image(), {});
  Title->SetText(sticker.LocaleTitle());
  for (std::size_t i = 0; i < Stars.size(); ++i) Stars[i]->SetActive(int(i) < sticker.Rarity);
  const bool isPrize = ViewModel().IsPrize, isThere = isPrize || ViewModel().IsOwned();
  ActiveGroup->SetActive(isThere), InactiveGroup->SetActive(!isThere);
  DuplicatesText->Owner().Parent()->SetActive(false), NewBadge->SetActive(false), PrizeCard->SetActive(isPrize);
  if (!isPrize) ShowCopies();
  OnTap<&StickerElementView::CardButton>([this] { NewBadge->SetActive(false), ViewModel().OnPressCard(); });
}

void StickerElementView::ShowCopies() {
  const int duplicates = ViewModel().Duplicates(), id = ViewModel().StickerData->StickerId;
  DuplicatesText->Owner().Parent()->SetActive(duplicates > 0);
  DuplicatesText->SetText(Format("+{0}", duplicates));
  const bool isNew = Contains(Service<StickersService>()->NotRead(), id);
  NewBadge->SetActive(isNew);
  if (isNew) Service<StickersService>()->RemoveNotReadSticker(id);
}

void StickerElementView::ManualSet(const std::shared_ptr<Tovani::KIV::DB::Sticker>& sticker) {
  prize_ = std::make_unique<StickerElementViewModel>(sticker, true);
  SetItemData(prize_.get(), 0);
}
