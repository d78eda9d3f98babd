#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "events/stickers/StickersService.h"
#include "shell/ServiceManager.h"
#include "ui/BaseView.h"

class StickerIndividualViewModel : public BaseViewModel {
 public:
  std::shared_ptr<Tovani::KIV::DB::Sticker> StickerData;
  bool IsPrize = false;  // she is about to get it

  int ExtraCount() const { return Service<StickersService>()->GetOwnedStickerCount(StickerData->StickerId) - 1; }
  bool IsOwned() const { return IsPrize || ExtraCount() >= 0; }
  Color AlbumColor() const;
  void OnPressBackButton();
};

// One sticker, large.
class StickerIndividualView : public UIView<StickerIndividualViewModel>, public IPopupView {
 public:
  static constexpr UILayer Layer = UILayer::Top;

  Ref<Button> BackButton;
  Ref<Image> StickerImage, BorderImage;
  Ref<Object> ActiveGroup, InactiveGroup;
  Ref<::Text> NameText, CountText;
  std::vector<Ref<Object>> Stars;
  struct Fields : ViewFields<&StickerIndividualView::BackButton, &StickerIndividualView::StickerImage, &StickerIndividualView::BorderImage,
                             &StickerIndividualView::ActiveGroup, &StickerIndividualView::InactiveGroup, &StickerIndividualView::NameText,
                             &StickerIndividualView::CountText, &StickerIndividualView::Stars> {};

  void FinishInit() override;
};
