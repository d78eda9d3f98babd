#include "ui/PopupView.h"

#include "data/AppDataService.h"
#include "data/GlobalNamingText.h"
#include "data/db/Popup.h"
#include "engine/ui/LayoutType.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<PopupView> registered;
static const Sample<PopupView> sample([](auto& popup) {
  const auto texts = GlobalNamingText::InUse();
  popup.ViewModel().Init(texts->ResultNotificationPopupTitle(), texts->ResultNotificationPopupMsg(), "setting_notification",
                         PopupButtonInfo{texts->Yes()}, PopupButtonInfo{texts->No()});
});
static const Registered<CallBackPopupView> registeredCallBack;

void PopupViewModel::Init(std::string title, std::string body, std::string spriteName, std::optional<PopupButtonInfo> yes,
                          std::optional<PopupButtonInfo> no) {
  Title = std::move(title);
  Body = std::move(body);
  SpriteName = std::move(spriteName);
  YesBtnInfo = std::move(yes);
  NoBtnInfo = std::move(no);
}

void PopupView::Tell(std::string_view tag) {
  const auto catalogue = Service<AppDataService>().Get();
  const auto row = catalogue ? catalogue->GetPopup(tag) : nullptr;
  if (!row) return;
  UIViewController::Instance().LoadView<PopupView>(
      [row](auto&, auto& popup) { popup.Init(row->Title(), Format("\n{0}\n", row->Text()), PopupButtonInfo{row->ButtonText()}); });
}

void PopupView::FinishInit() {
  const PopupViewModel& model = ViewModel();
  Follow<&PopupViewModel::Title>(Title);
  Follow<&PopupViewModel::Body>(Body);
  Follow<&PopupViewModel::SpriteName>(Icon);
  Icon->Owner().SetActive(!model.SpriteName.empty());
  SetUp<&PopupView::YesBtn>(model.YesBtnInfo);
  SetUp<&PopupView::NoBtn>(model.NoBtnInfo);
}

template <auto Button>
void PopupView::SetUp(const std::optional<PopupButtonInfo>& info) {
  PopupButton& button = *(this->*Button);
  button.Owner().SetActive(info.has_value());
  if (!info) return;
  button.Text->SetText(info->Text);
  if (info->IsImportant) {
    button.Button->SetStyle("secondary");  // red can't be read on rose
    button.Text->Color = {1, 0, 0, 1};
  }
  OnTap<Button>([&model = ViewModel(), onClick = info->OnClick] {
    SoundManager::Instance()->Play(SoundTag::NormalButton, true);
    if (onClick) onClick(model);
    UIViewController::Instance().CloseView(&model, true);
  });
}
