#include "events/ladder/LadderMessages.h"

#include "engine/ui/LayoutType.h"
#include "engine/ui/Template.h"
#include "ui/UIViewController.h"

static const Registered<EndlessTreasureAlertView> registeredAlert;
static const Registered<EndlessTreasurePurchaseDoneView> registered;

void EndlessTreasureAlertView::Show(Object& level) {
  if (level.GetInChildren<EndlessTreasureAlertView>()) return;
  Templates::Find("EndlessTreasureAlertView")->CopyTo(level).SetActive(true);
}

void EndlessTreasurePurchaseDoneView::FinishInit() {
  OnTap<&EndlessTreasurePurchaseDoneView::ConfirmBtn>([this] { UIViewController::Instance().CloseView(&ViewModel()); });
}
