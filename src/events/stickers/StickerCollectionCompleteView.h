#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/UiParticles.h"
#include "events/stickers/StickerTables.h"
#include "rewards/RewardElementView.h"
#include "ui/BaseView.h"
#include "ui/widgets/SliderWithText.h"

class StickerCollectionCompleteViewModel : public BaseViewModel {
 public:
  std::shared_ptr<Tovani::KIV::DB::StickerAlbum> StickerAlbum;
  RewardElementListAdapter::Items RewardElementVMList;

  void Init(std::shared_ptr<Tovani::KIV::DB::StickerAlbum> album, const std::vector<RewardData>& rewards);
  void AddReward(const RewardData& reward) { RewardElementVMList.push_back(std::make_shared<RewardElementViewModel>(reward)); }
};

// The last sample of an album is in its place. What that brings is paid by the popup that comes next.
class StickerCollectionCompleteView : public UIView<StickerCollectionCompleteViewModel>, public IPopupView {
 public:
  Ref<Button> CollectionBtn;
  Ref<RawImage> AlbumImage;
  Ref<Image> BorderImage;
  Ref<::Text> Title;
  Ref<Object> TickImage;
  Ref<SliderWithText> Slider;
  Ref<RewardElementListAdapter> RewardList;
  Ref<UiParticles> Particles;
  struct Fields : ViewFields<&StickerCollectionCompleteView::CollectionBtn, &StickerCollectionCompleteView::AlbumImage,
                             &StickerCollectionCompleteView::BorderImage, &StickerCollectionCompleteView::Title,
                             &StickerCollectionCompleteView::TickImage, &StickerCollectionCompleteView::Slider,
                             &StickerCollectionCompleteView::RewardList, &StickerCollectionCompleteView::Particles> {};

  void FinishInit() override;
};
