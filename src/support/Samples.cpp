#include "support/Samples.h"

#include "engine/scene/Object.h"
#include "data/GlobalNamingText.h"
#include "engine/data/Texture.h"
#include "engine/ui/Template.h"
#include "startup/BubbleMessageView.h"
#include "ui/BasicRewardPopupView.h"
#include "ui/HighlightMask.h"
#include "ui/LoadingView.h"
#include "ui/PopupView.h"
#include "ui/widgets/CameraShutter.h"
#include "ui/widgets/DynamicButton.h"
#include "ui/widgets/PopupButton.h"
#include "ui/widgets/SelectButton.h"
#include "ui/widgets/SimpleInfoBubble.h"
#include "ui/widgets/SliderWithText.h"
#include "ui/widgets/StarController.h"

namespace {

std::shared_ptr<const GlobalNamingText> Texts() { return GlobalNamingText::InUse(); }

// A sample for one kind of screen or widget.
template <class T>
std::pair<const std::string_view, std::function<void(Object&)>> Of(void (*fill)(T& one)) {
  return {NameOfType<T>(), [fill](Object& piece) { fill(*piece.Get<T>()); }};
}

}  // namespace

const std::map<std::string_view, std::function<void(Object&)>>& Samples() {
  static const std::map<std::string_view, std::function<void(Object&)>> samples = {
      Of<CameraShutter>([](auto& shutter) { shutter.ShutterLeft->FillAmount = shutter.ShutterRight->FillAmount = 0.3f; }),
      Of<DynamicButton>([](auto& button) {
        button.Init("wheel", "gift_box", nullptr, TimeSpan::FromHours(2.1));
        button.UpdateBadge(1);
      }),
      Of<BasicRewardPopupView>([](auto& popup) { popup.ViewModel().Init(CurrencyType::CURRENCY_COIN, 500); }),
      Of<BubbleMessageView>([](auto& bubble) { bubble.ViewModel().Init(Texts()->ContinueOtherRequirementBubble()); }),
      Of<PopupView>([](auto& popup) {
        popup.ViewModel().Init(Texts()->ResultNotificationPopupTitle(), Texts()->ResultNotificationPopupMsg(), "setting_notification",
                               PopupButtonInfo{Texts()->Yes()}, PopupButtonInfo{Texts()->No()});
      }),
      Of<LoadingView>([](auto& view) { view.CloseBtn->Owner().SetActive(true); }),
      Of<HighlightMask>([](auto& mask) {
        Object& button = Templates::Find("PopupButton")->CopyTo(mask.Owner());
        button.template Get<PopupButton>()->Text->SetText("Style my look");
        button.MoveToFirst();
        mask.Target = &button.UiRect();
      }),
      Of<PopupButton>([](auto& button) { button.Text->SetText("Watch and double"); }),
      Of<SelectButton>([](auto& button) {
        button.Init(0, "Velvet", "", nullptr);
        button.Set(true);
        const auto dress = Templates::FindSprite("category_dresses");
        const Vec2 size{float(dress->Texture->Width()), float(dress->Texture->Height())};
        button.RawImage->SetTexture(dress->Texture);
        button.RawImage->Part = {dress->Area.x / size.x, dress->Area.y / size.y, dress->Area.width / size.x, dress->Area.height / size.y};
      }),
      Of<SimpleInfoBubble>([](auto& bubble) { bubble.Setup("Play more levels to unlock this reward", 1); }),
      Of<SliderWithText>([](auto& slider) { slider.SetProgress(3, 10); }),
      Of<StarController>([](auto& stars) { stars.OnShow(3.5f); }),
  };
  return samples;
}
