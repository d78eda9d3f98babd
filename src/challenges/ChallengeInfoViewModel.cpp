#include "challenges/ChallengeInfoViewModel.h"

#include "dressup/DressupView.h"
#include "dressup/IDressupContext.h"
#include "shell/ResourcesManager.h"
#include "shop/DealService.h"
#include "ui/UIEffectManager.h"
#include "ui/UIViewController.h"

std::shared_ptr<Tovani::KIV::DB::DealTheme> ChallengeInfoViewModel::Deal() const { return nullptr; }

void ChallengeInfoViewModel::FetchPlace() const {
  ResourcesManager::Instance()->Load(Context()->FashionPath(), ResourcesManager::OnLoaded());
}

void ChallengeInfoViewModel::OnStyleLookClicked() {
  if (isLeaving_) return;
  isLeaving_ = Enter();
  if (isLeaving_) UIEffectManager::Instance()->Transition(false, false, Weakly(this, [this] { OpenDressup(); }), true);
  else UIViewController::Instance().CloseView(this, true);
}

void ChallengeInfoViewModel::OpenDressup() {
  UIViewController::Instance().LoadView<DressupView>([this](auto&, auto& dressup) { dressup.Init(Context()); });
  View->PanelTweenEffect = PanelTweenEffect::None;  // or the curtain would open on what is left of it
  UIViewController::Instance().CloseView(this, true);
}

void ChallengeInfoViewModel::OnDealButtonClicked() {
  const auto theme = Deal();
  const auto wayBack = WayBack();
  UIViewController::Instance().CloseView(this, true);
  DealService::Show(theme, wayBack);
}
