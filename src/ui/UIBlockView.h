#pragma once
#include "ui/BaseView.h"

// Lies over everything, unseen, and catches every tap while something must not be disturbed.
class UIBlockViewModel : public BaseViewModel {};
class UIBlockView : public UIView<UIBlockViewModel> {
 public:
  static constexpr UILayer Layer = UILayer::Top;
};
