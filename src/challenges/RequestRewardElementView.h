#pragma once
#include "data/db/RequestStar.h"
#include "rewards/RewardElementView.h"
#include "ui/widgets/StarController.h"

// One reward, small enough for a table.
class RequestRewardInfoElementView : public UICollectionView<RewardElementViewModel> {
 public:
  Ref<Image> Icon;
  Ref<::Text> Value;
  Ref<Button> BtnSpinWheelInfo;  // tells what the wheel holds
  struct Fields : ViewFields<&RequestRewardInfoElementView::Icon, &RequestRewardInfoElementView::Value,
                             &RequestRewardInfoElementView::BtnSpinWheelInfo> {};

  void ShowItem() override;
};

class RequestRewardInfoList : public ElementRows<RequestRewardInfoElementView> {};

// What a customer pays for so many stars.
class RequestRewardElementViewModel : public UICollectionViewModel {
 public:
  explicit RequestRewardElementViewModel(std::shared_ptr<Tovani::KIV::DB::RequestStar> star);
  const std::shared_ptr<Tovani::KIV::DB::RequestStar> Star;
  RequestRewardInfoList::Items RewardInfoList;
};

class RequestRewardElementView : public UICollectionView<RequestRewardElementViewModel> {
 public:
  Ref<StarController> StarList;
  Ref<::RequestRewardInfoList> RequestRewardInfoList;
  struct Fields : ViewFields<&RequestRewardElementView::StarList, &RequestRewardElementView::RequestRewardInfoList> {};

  void ShowItem() override;
};

class RequestRewardList : public ElementRows<RequestRewardElementView> {};
