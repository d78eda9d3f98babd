#pragma once
#include "ui/BaseView.h"

// The small sign that the server is slow to answer.
class NetworkUnstableViewModel : public BaseViewModel {};
class NetworkUnstableView : public UIView<NetworkUnstableViewModel> {
 public:
  static constexpr UILayer Layer = UILayer::Top;  // whatever the player is doing
};
