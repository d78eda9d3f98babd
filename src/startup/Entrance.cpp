#include "startup/Entrance.h"

#include "ui/UIViewController.h"

void IStage::LeaveAll() { UIViewController::Instance().CloseAllView<IStage>(); }
