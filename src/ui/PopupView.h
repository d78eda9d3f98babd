#pragma once
#include "engine/ui/Image.h"
#include "ui/BaseView.h"
#include "ui/widgets/PopupButton.h"

class PopupViewModel;

// One of the choices that a popup offers. The popup closes after the action.
struct PopupButtonInfo {
  std::string Text;
  std::function<void(PopupViewModel&)> OnClick;
  bool IsImportant = false;  // captioned in red
};

// What a popup says.
class PopupViewModel : public BaseViewModel {
 public:
  std::string Title, Body;
  std::string SpriteName;                              // of the icon; empty for none
  std::optional<PopupButtonInfo> YesBtnInfo, NoBtnInfo;  // none: without that button

  void Init(std::string title, std::string body, std::optional<PopupButtonInfo> yes, std::optional<PopupButtonInfo> no = {}) {
    Init(std::move(title), std::move(body), "", std::move(yes), std::move(no));
  }
  void Init(std::string title, std::string body, std::string spriteName, std::optional<PopupButtonInfo> yes, std::optional<PopupButtonInfo> no);
};

// What the player sees when something needs a yes or a no, or just has to be said.
class PopupView : public UIView<PopupViewModel>, public IPopupView {
 public:
  Ref<::Text> Title, Body;
  Ref<PopupButton> YesBtn, NoBtn;
  Ref<Image> Icon;
  struct Fields : ViewFields<&PopupView::Title, &PopupView::Body, &PopupView::YesBtn, &PopupView::NoBtn, &PopupView::Icon> {};

  static void Tell(std::string_view tag);  // what the table of popups says under a PopupTag

  void FinishInit() override;

 private:
  template <auto Button> void SetUp(const std::optional<PopupButtonInfo>& info);
};

// Nothing to see: it holds back taps and other popups while whoever opened it shows something, such as flying coins.
class CallBackPopupViewModel : public BaseViewModel {};
class CallBackPopupView : public UIView<CallBackPopupViewModel>, public IPopupView {};
