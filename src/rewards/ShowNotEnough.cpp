#include "data/GlobalNamingText.h"
#include "rewards/Charge.h"
#include "ui/PopupView.h"
#include "ui/UIViewController.h"

void ShowNotEnough(const std::vector<RewardData>&) {
  UIViewController::Instance().LoadView<PopupView>([](auto&, auto& popup) {
    const auto texts = GlobalNamingText::InUse();
    popup.Init(texts->OutOfCurrencyTitle(), texts->OutOfCurrencyMessage(), PopupButtonInfo{texts->Okay()});
  });
}
