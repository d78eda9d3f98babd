#pragma once
#include "base/Needed.h"
#include "engine/ui/RawImage.h"
#include "rewards/RewardData.h"
#include "shop/IAPPackService.h"
#include "startup/Entrance.h"
#include "ui/lists/ElementRows.h"

// The pack on offer, layer by layer, each with its price, and one price for all.
class IAPPackViewModel : public BaseViewModel {
 public:
  static constexpr int Tiers = 3;

  void Init(IAPPackService::Pack pack);

  bool IsInitialized() const { return pack_ != nullptr; }
  const ::UserIAPPackObject& UserIAPPackObject() const { return Needed(pack_); }
  const std::map<int, std::string>& SkuDic() const { return skus_; }  // by layer; 0 buys all. Raised when the store tells its prices.
  std::string Price(int layer) const;                                 // nothing where nothing is sold
  std::vector<RewardData> RewardsOf(int layer) const;
  std::string ImageOf(int layer) const;

  void OnBuyBtnClicked(int layer);
  void OnCloseBtnClicked();

 private:
  IAPPackService::Pack pack_;
  std::map<int, std::string> skus_;
};

class IAPPackTierElementViewModel : public UICollectionViewModel {
 public:
  explicit IAPPackTierElementViewModel(const RewardData& reward) : Reward(reward) {}
  const RewardData Reward;
};

class IAPPackTierElementView : public UICollectionView<IAPPackTierElementViewModel> {
 public:
  Ref<Image> Icon;
  Ref<::Text> Name;
  struct Fields : ViewFields<&IAPPackTierElementView::Icon, &IAPPackTierElementView::Name> {};

  void ShowItem() override;
};

class IAPPackTierElementList : public ElementRows<IAPPackTierElementView> {};

// One layer: its picture, what lies in it, and its price. In focus a hand points at the price, and the rest is dark.
class IAPPackTier : public Component {
 public:
  Ref<Button> BuyBtn, TargetBtn;
  Ref<Object> Hand;
  Ref<Image> TitleImage;
  Ref<IAPPackTierElementList> Rewards;
  struct Fields : FieldList<&IAPPackTier::BuyBtn, &IAPPackTier::TargetBtn, &IAPPackTier::Hand, &IAPPackTier::TitleImage,
                            &IAPPackTier::Rewards> {};

  void Show(const std::vector<RewardData>& rewards, const std::string& image);
  void SetFocus(bool isInFocus);
};

class IAPPackView : public UIView<IAPPackViewModel>, public IQueueView, public IStage {
 public:
  Ref<RawImage> BannerImage;
  Ref<::Text> TitleText, TimerText, DescriptionText;
  Ref<IAPPackTier> IAPPackTier1, IAPPackTier2, IAPPackTier3;
  Ref<Button> BuyAllBtn, MaskBtn;
  Ref<Object> BuyAll;
  struct Fields : ViewFields<&IAPPackView::BannerImage, &IAPPackView::TitleText, &IAPPackView::TimerText, &IAPPackView::DescriptionText,
                             &IAPPackView::IAPPackTier1, &IAPPackView::IAPPackTier2, &IAPPackView::IAPPackTier3, &IAPPackView::BuyAllBtn,
                             &IAPPackView::MaskBtn, &IAPPackView::BuyAll> {};

  void FinishInit() override;
  void OnGameUpdate() override;
  void SetHighlight(IAPPackTier* tier);  // none: back to all of them

  bool HasBackButton() const override { return true; }
  void GoBack() override { ViewModel().OnCloseBtnClicked(); }

 private:
  void SetUpTier(int layer, const Ref<IAPPackTier>& tier);
  void UpdatePrice();

  Ref<IAPPackTier> target_;
};
