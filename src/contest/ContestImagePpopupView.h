#pragma once
#include "base/DateTime.h"
#include "engine/ui/RawImage.h"
#include "ui/BaseView.h"

struct CareerInfo;
struct ContestEntityInfo;

// A look that the player has entered, and what has become of it.
class ContestImagePpopupViewModel : public BaseViewModel {
 public:
  void Init(const ContestEntityInfo& info);
  void Init(const CareerInfo& info);
  bool EnableViewBtn() const;
  void OnBtnClicked();
  void OnViewUpdate() override { BaseViewModel::OnViewUpdate(), OnPropertyChanged<&ContestImagePpopupViewModel::Rank>(); }

  std::string ContestName, ImagePath;
  std::string Rank() const;  // or when there will be one

 private:
  int rank_ = 0;  // none yet
  DateTime resultDate_;
  std::string untilThen_;
  int zoomLevel_ = 0;
  std::string background_;
  std::vector<int> productIds_;
};

class ContestImagePpopupView : public UIView<ContestImagePpopupViewModel>, public IPopupView {
 public:
  Ref<RawImage> Image;
  Ref<::Text> ContestName, Rank;
  Ref<Button> Btn, CloseBtn;
  struct Fields : ViewFields<&ContestImagePpopupView::Image, &ContestImagePpopupView::ContestName, &ContestImagePpopupView::Rank,
                             &ContestImagePpopupView::Btn, &ContestImagePpopupView::CloseBtn> {};

  void FinishInit() override;
};
