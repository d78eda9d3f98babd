#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/BaseView.h"

namespace Pellida::CollectionsEvent {

// What a full row and a full column pay.
class CollectionsInfoView : public UIView<BaseViewModel> {
 public:
  static constexpr UILayer Layer = UILayer::Top;

  Ref<Button> closeBtn;
  Ref<Image> rowIcon, columnIcon;
  Ref<::Text> rowText, columnText;
  struct Fields : ViewFields<&CollectionsInfoView::closeBtn, &CollectionsInfoView::rowIcon, &CollectionsInfoView::columnIcon,
                             &CollectionsInfoView::rowText, &CollectionsInfoView::columnText> {};

  void FinishInit() override;
};

}  // namespace Pellida::CollectionsEvent
