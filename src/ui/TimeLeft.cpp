#include "ui/TimeLeft.h"

#include "base/Format.h"
#include "data/GlobalNamingText.h"
#include "shell/TimeManager.h"
#include "ui/UIViewController.h"

std::string TimeLeft(DateTime until) {
  const TimeSpan left = until - TimeManager::Instance()->CurrentTime();
  return left.ticks <= 0 ? "" : UIViewController::Instance().GetTimeDisplay(left);
}

static std::string Or(std::string text, const char* fallback) { return text.empty() ? fallback : text; }

std::string TextHelpers::GetLeastTimeFormat(TimeSpan timeLeft) {
  const auto texts = GlobalNamingText::InUse();
  const std::string hours = Or(texts->HourShortForm(), "h"), minutes = Or(texts->MinuteShortForm(), "m");
  if (timeLeft.Days() >= 1) return Format("{0}{1} {2}{3}", timeLeft.Days(), Or(texts->DayShortForm(), "d"), timeLeft.Hours(), hours);
  if (timeLeft.Hours() >= 1) return Format("{0}{1} {2}{3}", timeLeft.Hours(), hours, timeLeft.Minutes(), minutes);
  return Format("{0}{1} {2}{3}", timeLeft.Minutes(), minutes, timeLeft.Seconds(), Or(texts->SecondShortForm(), "s"));
}
