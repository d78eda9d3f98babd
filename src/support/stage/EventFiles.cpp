#include <filesystem>

#include "shell/ResourcesManager.h"
#include "startup/StartContent.h"
#include "support/StageView.h"

static const StageAction empty("Event files: delete", [](StageView& stage) {
  for (const char* event : {"DailyLogin", "SpinWheel"}) std::filesystem::remove_all(ResourcesManager::GetLocalPath(event));
  stage.Say("The calendar and the wheel have no files any more.");
});

// As at a start, for which nobody waits.
static const StageAction fetch("Event files: fetch", [](StageView& stage) {
  for (const char* task : {"DownloadDailyLogin", "DownloadSpinWheel"}) StartContent::All().Find(task)->Fetch(TaskLoader(TaskThread::Main));
  stage.Say("The calendar and the wheel are fetched again.");
});
