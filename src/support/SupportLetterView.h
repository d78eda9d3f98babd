#pragma once
#include "engine/ui/InputField.h"
#include "support/CustomerService.h"
#include "ui/BaseView.h"

// The letter to the support where the machine has no mail program: it goes the way of the logs.
class SupportLetterViewModel : public BaseViewModel {
 public:
  void Init(SupportMail letter) { Letter = std::move(letter); }
  SupportMail Letter;

  void Send(const std::string& written);  // closes the letter once it has arrived
};

// Popups open over it, and leave what she has written alone.
class SupportLetterView : public UIView<SupportLetterViewModel> {
 public:
  static constexpr UILayer Layer = UILayer::Top;

  Ref<::Text> Address, Subject, Greeting, Diagnostics;
  Ref<InputField> Written;
  Ref<Button> SendBtn, CloseBtn;
  struct Fields : ViewFields<&SupportLetterView::Address, &SupportLetterView::Subject, &SupportLetterView::Greeting,
                             &SupportLetterView::Diagnostics, &SupportLetterView::Written, &SupportLetterView::SendBtn,
                             &SupportLetterView::CloseBtn> {};

  void FinishInit() override;
};
