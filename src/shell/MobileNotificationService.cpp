#include "shell/MobileNotificationService.h"

#include "base/Format.h"
#include "data/GlobalNamingText.h"
#include "platform/Platform.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "shell/TimeManager.h"

namespace {

struct ReminderKind {
  const char* setting;
  std::string (GlobalNamingText::*text)() const;
};
constexpr ReminderKind Kinds[] = {{"NOTIFICATION_VOTE_CHALLENGE", &GlobalNamingText::NotificationVoting},
                                  {"NOTIFICATION_START_CHALLENGE", &GlobalNamingText::NotificationNewChallenge},
                                  {"NOTIFICATION_RESULT_CHALLENGE", &GlobalNamingText::NotificationResult}};

}  // namespace

void MobileNotificationService::ScheduleNotification(const std::string& title, const std::string& body, DateTime localTime) {
  Platform::Instance().Notifications->Schedule(title, body, localTime.LocalToUtc());
}

void MobileNotificationService::DisableAllNotifications() { Platform::Instance().Notifications->DismissShown(); }

void MobileNotificationService::ReScheduleAllNotification() {
  Platform::Instance().Notifications->CancelPending();
  const auto player = Service<UserDataService>().Get();
  if (!player || !Reminders) return;
  const TimeSpan toAlarm = TimeManager::Instance()->LocalTimeDiff() + TimeSpan::FromMinutes(10);
  for (const ContestReminder& reminder : Reminders()) {
    const ReminderKind& kind = Kinds[std::size_t(reminder.About)];
    const DateTime localTime = reminder.Time + toAlarm;
    if (localTime <= DateTime::Now().ToLocal() || !player->GetSetting(kind.setting)) continue;
    ScheduleNotification("Quenvillard", Format((*GlobalNamingText::InUse().*kind.text)(), reminder.ContestTitle), localTime);
  }
}
