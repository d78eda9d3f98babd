#include "contest/AskForSubmitPopupView.h"

#include "contest/SampleContest.h"
#include "engine/ui/LayoutType.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<AskForSubmitPopupView> registered;
static const Sample<AskForSubmitPopupView> sample([](auto& popup) {
  popup.ViewModel().Init(nullptr, [](auto& asked) { UIViewController::Instance().CloseView(&asked, true); });
  ShowSamplePhoto(*popup.RawImage);
});

void AskForSubmitPopupViewModel::OnYesBtnClicked() {
  if (IsLoading()) return;
  SoundManager::Instance()->Play(SoundTag::NormalButton, true);
  submit_(*this);
}

void AskForSubmitPopupViewModel::OnNoBtnClicked() {
  SoundManager::Instance()->Play(SoundTag::NormalButton, true);
  UIViewController::Instance().CloseView(this, true);
}

void AskForSubmitPopupView::FinishInit() {
  Follow<&AskForSubmitPopupViewModel::Tex>(RawImage);
  OnTap<&AskForSubmitPopupView::YesBtn>([this] { ViewModel().OnYesBtnClicked(); });
  OnTap<&AskForSubmitPopupView::NoBtn>([this] { ViewModel().OnNoBtnClicked(); });
}
