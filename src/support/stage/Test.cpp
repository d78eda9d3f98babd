#include "base/Log.h"
#include "engine/loop/MainThread.h"
#include "engine/loop/TaskPool.h"
#include "messages/ContestEntityInfo.h"
#include "player/ChangedPaths.h"
#include "support/StageView.h"

namespace {

// What the cloud would be told of a player with fifty entries in contests.
ChangedPaths::Update FiftyEntries() {
  std::vector<ContestEntityInfo> entries(50);
  for (int i = 0; i < 50; ++i) entries[std::size_t(i)].contest_id = i, entries[std::size_t(i)].equipment_meta.EquippedProducts = {1, 3, 5};
  ChangedPaths changes;
  changes.Record("ContestEntityInfoList", entries);
  return changes.Take().at(0);
}

std::string Listed(const ChangedPaths::Update& update) {
  std::string text = Format("Total count: {0}\n", update.size());
  for (const auto& [path, value] : update) text += path + "::::" + value.value_or("") + "\n";
  return text;
}

}  // namespace

static const StageAction action("Paths of fifty entries", [](StageView& stage) {
  const std::function<void(std::string)> print = Weakly(&stage, [&stage](const std::string& paths) {
    LogInfo(paths);
    stage.Say(paths.substr(0, paths.find('\n')) + ". All of them stand in the log.");
  });
  TaskPool::Shared().Run([print] { MainThread::Post([print, paths = Listed(FiftyEntries())] { print(paths); }); });
});
