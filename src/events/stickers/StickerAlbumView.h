#pragma once
#include "engine/ui/RawImage.h"
#include "events/stickers/StickerElementView.h"
#include "rewards/PriceElementView.h"
#include "startup/Entrance.h"

class StickerAlbumViewModel : public BaseViewModel {
 public:
  std::shared_ptr<Tovani::KIV::DB::StickerAlbum> AlbumData;  // the one that is open

  const StickerElementListAdapter::Items& StickerElementList() const { return stickers_; }
  bool IsCompleted() const { return isCompleted_; }
  std::string InAlbumText() const;  // "Set 2 / 6"

  void OnViewShowed() override { BaseViewModel::OnViewShowed(), SetupAlbum(AlbumData); }
  void SetupAlbum(const std::shared_ptr<Tovani::KIV::DB::StickerAlbum>& album);
  void OnPressLeftButton() { Turn(-1); }
  void OnPressRightButton() { Turn(1); }
  bool CanTurn(int pages) const;
  void OnPressBackButton();

 private:
  int Place() const;
  void Turn(int pages);

  StickerElementListAdapter::Items stickers_;
  bool isCompleted_ = false;
};

// A page of the sample book, and what a full one brings.
class StickerAlbumView : public UIView<StickerAlbumViewModel>, public IStage {
 public:
  static constexpr UILayer Layer = UILayer::Overlay;  // below what the top bar opens

  Ref<Button> BackButton, LeftButton, RightButton;
  Ref<::Text> SeasonTitleText, TitleText, InAlbumText;
  Ref<RawImage> BannerImage;
  Ref<Image> BorderImage;
  Ref<Object> CompletedParent, OnItsWay;
  Ref<PriceList> RewardParent;
  Ref<StickerElementListAdapter> StickerList;
  struct Fields : ViewFields<&StickerAlbumView::BackButton, &StickerAlbumView::LeftButton, &StickerAlbumView::RightButton,
                             &StickerAlbumView::SeasonTitleText, &StickerAlbumView::TitleText, &StickerAlbumView::InAlbumText,
                             &StickerAlbumView::BannerImage, &StickerAlbumView::BorderImage, &StickerAlbumView::CompletedParent,
                             &StickerAlbumView::RewardParent, &StickerAlbumView::OnItsWay, &StickerAlbumView::StickerList> {};

  void FinishInit() override;

 private:
  void ShowAlbum();
};
