#pragma once
#include "engine/ui/Text.h"
#include "ui/BaseView.h"

class BubbleMessageViewModel : public BaseViewModel {
 public:
  std::string Msg;
  void Init(std::string msg) { Msg = std::move(msg); }
};

// A message that comes up, stays for a moment and goes by itself.
class BubbleMessageView : public UIView<BubbleMessageViewModel> {
 public:
  static constexpr UILayer Layer = UILayer::Top;

  Ref<::Text> Msg;
  struct Fields : ViewFields<&BubbleMessageView::Msg> {};

  void FinishInit() override;
  void OnTweenFinished() { ViewModel().Close(); }  // its layout says when
  struct Methods : MethodList<&BubbleMessageView::OnTweenFinished> {};
};
