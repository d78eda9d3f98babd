#pragma once
#include "engine/ui/ProgressBar.h"
#include "engine/ui/RawImage.h"
#include "events/stickers/StickersService.h"
#include "rewards/RewardElementView.h"
#include "shell/ServiceManager.h"
#include "startup/Entrance.h"
#include "ui/lists/ElementGridAdapter.h"

class StickerAlbumElementViewModel : public UICollectionViewModel {
 public:
  explicit StickerAlbumElementViewModel(std::shared_ptr<Tovani::KIV::DB::StickerAlbum> album) : AlbumData(std::move(album)) {}
  const std::shared_ptr<Tovani::KIV::DB::StickerAlbum> AlbumData;
  void OnPressCard();
};

// An album of the season: how full it is, and whether something waits in it.
class StickerAlbumElementView : public UICollectionView<StickerAlbumElementViewModel> {
 public:
  Ref<Button> CardButton;
  Ref<RawImage> BannerImage;
  Ref<Image> BorderImage;
  Ref<::ProgressBar> ProgressBar;
  Ref<::Text> Title, ProgressText;
  Ref<Object> ClaimReward, Completed, OnItsWay, NewBadge;
  struct Fields : ViewFields<&StickerAlbumElementView::CardButton, &StickerAlbumElementView::BannerImage,
                             &StickerAlbumElementView::BorderImage, &StickerAlbumElementView::ProgressBar,
                             &StickerAlbumElementView::Title, &StickerAlbumElementView::ProgressText,
                             &StickerAlbumElementView::ClaimReward, &StickerAlbumElementView::Completed,
                             &StickerAlbumElementView::OnItsWay, &StickerAlbumElementView::NewBadge> {};

  void ShowItem() override;

 private:
  void ShowProgress();
};

class StickerAlbumElementListAdapter : public ElementGridAdapter<StickerAlbumElementView> {};

class StickerEventViewModel : public BaseViewModel {
 public:
  const StickerAlbumElementListAdapter::Items& StickerAlbumList() const { return albums_; }
  std::string TimeLeftText() const { return Service<StickersService>()->GetTimeRemaining(); }

  void OnViewShowing() override;
  void OnViewShowed() override;
  void OnViewUpdate() override;
  void OnPressExchangeButton();
  void OnPressBackButton();

 private:
  StickerAlbumElementListAdapter::Items albums_;
};

// The sample book of the season, its albums, and what all of it brings.
class StickerEventView : public UIView<StickerEventViewModel>, public IStage {
 public:
  static constexpr UILayer Layer = UILayer::Overlay;

  Ref<Button> BackButton, ExchangeButton, CheatGive, CheatReset;
  Ref<::ProgressBar> ProgressBar;
  Ref<::Text> TitleText, TimeLeftText, CompletionText;
  Ref<RewardElementListAdapter> RewardParent;
  Ref<StickerAlbumElementListAdapter> AlbumList;
  struct Fields : ViewFields<&StickerEventView::BackButton, &StickerEventView::ExchangeButton, &StickerEventView::CheatGive,
                             &StickerEventView::CheatReset, &StickerEventView::ProgressBar, &StickerEventView::TitleText,
                             &StickerEventView::TimeLeftText, &StickerEventView::CompletionText, &StickerEventView::RewardParent,
                             &StickerEventView::AlbumList> {};

  void FinishInit() override;

 private:
  void ShowProgress();
  void ShowCheats();
};
