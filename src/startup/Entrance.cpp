#include "startup/Entrance.h"

bool IsOverTabs(const BaseView& view) { return !dynamic_cast<const IHUDView*>(&view) && !dynamic_cast<const ISingletonView*>(&view); }

IStage* IStage::Top() {
  const auto stages = UIViewController::Instance().GetViewList<IStage>();
  return stages.empty() ? nullptr : stages.back().Get();
}

void IStage::LeaveAll() { UIViewController::Instance().CloseAllView<IStage>(); }

void IStage::LeaveAbove(const IStage& stage) {
  UIViewController& screens = UIViewController::Instance();
  for (auto open = screens.GetViewList<IStage>(); !open.empty() && open.back().Get() != &stage; open.pop_back())
    screens.CloseView(dynamic_cast<const BaseView&>(*open.back()).ViewModelBase());
}
