#include "events/wheel/SpinWheelTool.h"

#include "base/Format.h"
#include "base/Json.h"
#include "base/Log.h"
#include "base/io/WholeFile.h"
#include "events/wheel/DailyWheelView.h"
#include "shell/ProjectPath.h"
#include "shell/ServiceManager.h"

void SpinWheelTool::GenerateSimulatedSpinJson(int tierId, int times) {
  const auto wheels = Service<SpinWheelService>().Get();
  if (!wheels || wheels->ContentsOf(tierId).empty()) return LogError(Format("{0} not contained", tierId));
  const auto& panels = wheels->ContentsOf(tierId);
  SpinWheelService::Contents drawn;
  for (int i = 0; i < times; ++i) drawn.push_back(panels[std::size_t(DailyWheelViewModel::Draw(int(panels.size())))]);
  const std::string name = Format("SpinSimulatedTier{0}Rewards{1}X.json", tierId, times);
  WriteWholeFile(ProjectPath::GENERATED_PATH() + "SpinWheel/" + name, ToJson(drawn));
}
