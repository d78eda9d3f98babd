#include "challenges/CareerView.h"

#include "challenges/CareerService.h"
#include "shell/ServiceManager.h"
#include "ui/UIViewController.h"

static const Registered<CareerView> registered;

CareerElementListAdapter::Items CareerViewModel::Stages() const {
  CareerElementListAdapter::Items stages;
  for (const auto& career : Service<CareerService>()->GetCareerList()) stages.push_back(std::make_shared<CareerElementViewModel>(career));
  return stages;
}

void CareerViewModel::OnBtnClicked() { UIViewController::Instance().CloseView(this); }

void CareerView::FinishInit() {
  Follow<&CareerViewModel::Stages>(Stages);
  OnTap<&CareerView::Btn>([this] { ViewModel().OnBtnClicked(); });
}
