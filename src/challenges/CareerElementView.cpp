#include "challenges/CareerElementView.h"

#include "challenges/CareerInfoPanelView.h"
#include "contest/DueResults.h"
#include "data/GlobalNamingText.h"
#include "data/db/Career.h"
#include "engine/ui/Theme.h"
#include "player/UserDataService.h"
#include "shell/GameManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "ui/MainUIAtlas.h"
#include "ui/PopupView.h"
#include "ui/TimeLeft.h"
#include "ui/UIEffectManager.h"
#include "ui/UIViewController.h"

using Tovani::KIV::DB::Career;

static const Registered<CareerElementView> registered;
static const Registered<CareerElementListAdapter> registeredList;
static const Registered<CareerIndicatorElementView> registeredIndicator;
static const Registered<CareerIndicatorElementListAdapter> registeredIndicators;

namespace {

CareerStatus ShownStatus(const Career& career) {
  const bool isFirstEver = career.CareerId == 1 && BaseViewModel::UserDataService()->CompletedCareer() == 0;
  const auto status = career.CareerInfo()->Status;
  return GameManager::Instance()->UnlockAllCareer || (isFirstEver && status == CareerStatus::LOCK) ? CareerStatus::READY : status;
}

void SayLocked() {
  UIViewController::Instance().LoadView<PopupView>([](auto&, auto& popup) {
    const auto texts = GlobalNamingText::InUse();
    popup.Init(texts->CareerLockAlertTitle(), texts->CareerLockAlertMessage(), std::string(MainUIAtlas::LockWhite),
               PopupButtonInfo{texts->Okay()}, {});
  });
}

}  // namespace

CareerElementViewModel::CareerElementViewModel(std::shared_ptr<Tovani::KIV::DB::Career> career)
    : Career(std::move(career)), Status(ShownStatus(*Career)), highlight_(Status == CareerStatus::READY && Career->CareerId == 1) {}

void CareerElementViewModel::UpdateStatus() { Status = ShownStatus(*Career); }

void CareerElementViewModel::OnCareerSelected() {
  SetHighlight(false);
  SoundManager::Instance()->Play(SoundTag::SelectChallenge, true);
  if (Status == CareerStatus::LOCK) return SayLocked();
  if (DueResults::Open(0, Career->CareerId)) return;
  UIViewController::Instance().LoadView<CareerInfoPanelView>([this](auto&, auto& panel) { panel.Init(Career); });
}

void CareerElementView::ShowItem() {
  const auto& career = *ViewModel().Career;
  CustomBinding<::Image>::OnValueChanged(*Image, career.MoodboardPath(), nullptr);
  IdText->SetText(ToText(career.CareerId));
  Title->SetText(career.Title());
  Description->SetText(career.Description());
  ShowStatus();
  RegisterBind(GameManager::Instance()->Bind<&GameManager::UnlockAllCareer>(this, [this] { ViewModel().UpdateStatus(), ShowStatus(); }));
  OnTap<&CareerElementView::SelectBtn>([this] { ViewModel().OnCareerSelected(); });
  OnTap<&CareerElementView::Btn>([this] { ViewModel().OnCareerSelected(); });
  ShowResultTime();
  Follow<&CareerElementViewModel::Highlight>([this](bool isOn) { UIEffectManager::Instance()->ShowHighlight(RectTransform(), isOn); });
}

void CareerElementView::ShowStatus() {
  const CareerStatus status = ViewModel().Status;
  const bool isCompleted = status == CareerStatus::COMPLETED, isLocked = status == CareerStatus::LOCK;
  FinishContainer->SetActive(isCompleted);
  LockUI->SetActive(isLocked);
  Btn->Owner().SetActive(!isLocked);
  Btn->SetStyle(status == CareerStatus::READY || status == CareerStatus::STARTED ? "card primary" : "card chip");
  Btn->SetLabel(isCompleted || status == CareerStatus::SUBMITED ? GlobalNamingText()->Retry() : GlobalNamingText()->Join());
}

// As long as the jury is looking.
void CareerElementView::ShowResultTime() {
  const auto info = ViewModel().Career->CareerInfo();
  const bool isSubmitted = info->Status == CareerStatus::SUBMITED;
  ResultTimer->Owner().SetActive(isSubmitted);
  if (!isSubmitted) return;
  const auto texts = GlobalNamingText();
  const std::string left = TimeLeft(info->ResultDate);
  if (DueResults::Unread(0, info->CareerId)) Btn->SetLabel(texts->Result());
  ResultTimer->SetText(left.empty() ? texts->CareerResultMsg() : Format("{0} {1}", texts->ResultsIn(), left));
}

void CareerIndicatorElementView::ShowItem() {
  const CareerStatus status = ViewModel().Status;
  Title->SetText(ToText(ViewModel().CareerId));
  Done->SetActive(status == CareerStatus::COMPLETED);
  Title->Color = Theme::Instance().Color(status == CareerStatus::LOCK ? "quiet" : "ink");
  OnTap<&CareerIndicatorElementView::Btn>([this] { ViewModel().OnCareerIndicatorElementClicked(); });
}
