#pragma once
#include "engine/ui/LayoutElement.h"
#include "engine/ui/RawImage.h"
#include "shop/DealService.h"
#include "ui/lists/PageListAdapter.h"

// One theme on offer: a wide picture, and how long it stays.
class DealBannerElementViewModel : public UICollectionViewModel {
 public:
  explicit DealBannerElementViewModel(DealService::Theme theme) : DealTheme(std::move(theme)) {}

  const DealService::Theme DealTheme;
  std::string ImagePath() const;
  DateTime EndDate() const;
  void OnBtnClicked() const;

  static std::vector<std::shared_ptr<DealBannerElementViewModel>> AllOnOffer();
};

class DealBannerElementView : public UICollectionView<DealBannerElementViewModel> {
 public:
  static constexpr float Shape = 4;  // as wide as four times its height

  Ref<Button> Btn;
  Ref<RawImage> Image;
  Ref<Object> LoadingIcon;
  Ref<::Text> Title, RemainingTimeText;
  struct Fields : ViewFields<&DealBannerElementView::Btn, &DealBannerElementView::Image, &DealBannerElementView::LoadingIcon,
                             &DealBannerElementView::Title, &DealBannerElementView::RemainingTimeText> {};

  void ShowItem() override;
  void OnGameUpdate() override;
};

class DealBannerElementListAdapter : public PageListAdapter<DealBannerElementView> {
 protected:
  void UpdateViewsHolder(ItemViewsHolder& row) override;
};

class DealBannerViewModel : public BaseViewModel {};

// The themes on offer, one after the other. It follows them as long as it is there, and takes no room when there are none.
class DealBannerView : public UIView<DealBannerViewModel> {
 public:
  Ref<::DealBannerElementListAdapter> DealBannerElementListAdapter;
  Ref<Object> Steps;  // one for each theme; a tap goes there
  struct Fields : ViewFields<&DealBannerView::DealBannerElementListAdapter, &DealBannerView::Steps> {};

  void FinishInit() override;
  void OnGameUpdate() override;

  int CurrentIndex() const { return DealBannerElementListAdapter->NearestItem(); }
  int MaxIndex() const { return int(shown_.size()) - 1; }

 private:
  void UpdateDealBannerElementList();
  void Fit();
  void ScrollTo(int index);

  std::vector<std::pair<int, DateTime>> shown_;  // the themes and their ends
  float width_ = 0;
  int count_ = 0;  // seconds since it moved
};
