#include "startup/TutorialPopupView.h"

#include "data/GlobalNamingText.h"
#include "player/UserDataService.h"
#include "shell/ResourcesManager.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "shell/StatisticsService.h"
#include "ui/After.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<TutorialElementView> registeredPage;
static const Registered<TutorialListAdapter> registeredPages;
static const Registered<TutorialPopupView> registered;
static const Sample<TutorialPopupView> sample([](auto& popup) { popup.NextButtonDelay = 0; });

// A page

void TutorialElementView::ShowItem() {
  Title->SetText(ToText(VMIndex + 1));
  Msg->SetText(ViewModel().Msg);
  VideoPlayer->Stop();
  const auto loaded = [this, page = VMIndex](bool) { if (page == VMIndex) LoadedVideo(); };
  ResourcesManager::Instance()->Load(ViewModel().ImagePath, Weakly(this, loaded));
}

void TutorialElementView::LoadedVideo() {
  if (!VideoPlayer->Play(ResourcesManager::GetLocalPath(ViewModel().ImagePath)))
    return LogWarning("There is no film in " + ViewModel().ImagePath);
  Service<StatisticsService>()->LogEvent(Format("TUTORIAL_SHOW_VIDEO_{0}", VMIndex + 1));
}

// All of them

void TutorialPopupViewModel::OnViewShowing() {
  const auto texts = GlobalNamingText();
  for (const auto& msg : {texts->Tutorialv01(), texts->Tutorialv02(), texts->Tutorialv03()})
    pages_.push_back(std::make_shared<TutorialElementViewModel>(Format("Images/2x/Others/Tutorialv{0}.m4v", pages_.size() + 1), msg));
}

void TutorialPopupViewModel::SetCurrentPage(int page) {
  page_ = page;
  if (page + 1 < TotalPage()) return;
  canClose_ = true;
  OnPropertyChanged<&TutorialPopupViewModel::CanClose>();
}

void TutorialPopupViewModel::OnCloseBtnClicked() {
  UserDataService()->LogFirstStat("TUTORIAL_READ");
  UIViewController::Instance().CloseView(this, true);
}

void TutorialPopupView::FinishInit() {
  TutorialPopupViewModel& model = ViewModel();
  TutorialListAdapter->OnPageChanged = [&model](int page) { model.SetCurrentPage(page); };
  Follow<&TutorialPopupViewModel::TutorialItemList>(TutorialListAdapter);
  Follow<&TutorialPopupViewModel::CanClose>(ActiveOf(Btn));
  Follow<&TutorialPopupViewModel::CanClose>([this](bool canClose) { NextBtn->SetStyle(canClose ? "primary" : "secondary"); });
  OnTap<&TutorialPopupView::Btn>([&model] { model.OnCloseBtnClicked(); });
  OnTap<&TutorialPopupView::NextBtn>([this] { OnNextClicked(); });
  HideNextForAWhile();
}

void TutorialPopupView::HideNextForAWhile() {
  NextBtn->Owner().SetActive(false);
  After(this, NextButtonDelay, [this] { NextBtn->Owner().SetActive(true); });
}

void TutorialPopupView::OnNextClicked() {
  SoundManager::Instance()->Play(SoundTag::NormalButton, true);
  const int next = ViewModel().CurrentPage() + 1;
  if (next == ViewModel().TotalPage()) return ViewModel().OnCloseBtnClicked();
  HideNextForAWhile();
  TutorialListAdapter->ScrollToPage(next);
}
