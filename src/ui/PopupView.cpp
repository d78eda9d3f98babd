#include "ui/PopupView.h"

#include "core/extensions/ImageExtensions.h"
#include "engine/ui/LayoutType.h"
#include "shell/SoundManager.h"
#include "ui/AtlasManager.h"
#include "ui/BindingManager.h"
#include "ui/UIViewController.h"

static const Registered<PopupView> registered;
static const Registered<CallBackPopupView> registeredCallBack;

void PopupViewModel::Init(std::string title, std::string body, std::string spriteName, std::optional<PopupButtonInfo> yes, std::optional<PopupButtonInfo> no) {
  Title = std::move(title);
  Body = std::move(body);
  SpriteName = std::move(spriteName);
  YesBtnInfo = std::move(yes);
  NoBtnInfo = std::move(no);
}

void PopupView::FinishInit() {
  UIView::FinishInit();
  const PopupViewModel& model = ViewModel();
  Title->SetText(model.Title);
  Body->SetText(model.Body);
  Icon->Owner().SetActive(!model.SpriteName.empty());
  ImageExtensions::SetSprite(*Icon, *AtlasManager::Instance()->MainUIAtlas, model.SpriteName);
  SetUp(*YesBtn, model.YesBtnInfo);
  SetUp(*NoBtn, model.NoBtnInfo);
}

void PopupView::SetUp(PopupButton& button, const std::optional<PopupButtonInfo>& info) {
  button.Owner().SetActive(info.has_value());
  if (!info) return;
  button.Text->SetText(info->Text);
  if (info->IsImportant) button.Text->Color = {1, 0, 0, 1};
  button.Button->Clicked.Connect(this, [this, onClick = info->OnClick] {
    SoundManager::Instance()->Play(SoundTag::NormalButton, true);
    if (onClick) onClick(ViewModel());
    UIViewController::Instance().CloseView(&ViewModel(), true);
  });
}
