#include "events/ladder/LadderMessages.h"

#include "engine/ui/LayoutType.h"
#include "engine/ui/Template.h"
#include "ui/UIViewController.h"

static const Registered<LadderAlertView> registeredAlert;
static const Registered<EndlessTreasurePurchaseDoneView> registered;

void LadderAlertView::Show(Object& level) {
  if (level.GetInChildren<LadderAlertView>()) return;
  Templates::Find("LadderAlertView")->CopyTo(level).SetActive(true);
}

void EndlessTreasurePurchaseDoneView::FinishInit() {
  OnTap<&EndlessTreasurePurchaseDoneView::ConfirmBtn>([this] { UIViewController::Instance().CloseView(&ViewModel()); });
}
