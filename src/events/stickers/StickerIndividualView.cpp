#include "events/stickers/StickerIndividualView.h"

#include "base/Needed.h"
#include "engine/ui/LayoutType.h"
#include "events/stickers/SampleStickers.h"
#include "shell/ServiceManager.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<StickerIndividualView> registered;
static const Sample<StickerIndividualView> sample([](auto& view) {
  SampleStickers::Fill();
  view.ViewModel().StickerData = Service<StickersService>()->Tables().Sticker.front();
});

Color StickerIndividualViewModel::AlbumColor() const {
  const auto album = Service<StickersService>()->AlbumOf(StickerData->StickerAlbumId);
  return album ? album->Color() : Color();
}
void StickerIndividualViewModel::OnPressBackButton() { UIViewController::Instance().CloseView(this); }

void StickerIndividualView::FinishInit() {
  const Tovani::KIV::DB::Sticker& sticker = Needed(ViewModel().StickerData);
  OnTap<&StickerIndividualView::BackButton>([this] { ViewModel().OnPressBackButton(); });
  CustomBinding<Image>::OnValueChanged(*StickerImage, sticker.Image(), {});
  BorderImage->Color = ViewModel().AlbumColor();
  NameText->SetText(sticker.LocaleTitle());
  for (std::size_t i = 0; i < Stars.size(); ++i) Stars[i]->SetActive(int(i) < sticker.Rarity);
  ActiveGroup->SetActive(ViewModel().IsOwned()), InactiveGroup->SetActive(!ViewModel().IsOwned());
  const int extra = ViewModel().ExtraCount();
  CountText->Owner().Parent()->SetActive(extra > 1);
  CountText->SetText(Format("+{0}", extra));
}
