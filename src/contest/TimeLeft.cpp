#include "contest/TimeLeft.h"

#include "shell/TimeManager.h"
#include "ui/UIViewController.h"

std::string TimeLeft(DateTime until) {
  const TimeSpan left = until - TimeManager::Instance()->CurrentTime();
  return left.ticks <= 0 ? "" : UIViewController::Instance().GetTimeDisplay(left);
}
