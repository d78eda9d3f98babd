#include "console/DebugCommands.h"

void AddRecordCommands(DebugViewModel& console) {
  const auto saveTestPaths = [](int count) {
    if (count <= 0) return;
    Player().TEST_SYNC_DATA = count;
    Service<UserDataService>()->Save(false);
  };
  console.AddNumberButton("sync user data", saveTestPaths);
  const auto skipsAds = [] { return Service<UserDataService>() && Player().IsAdsFree(); };
  const auto skipAds = [](bool isOn) { Player().SetIsAdsFree(isOn); };
  console.AddSwitch("Toggle skip Ads: ", skipsAds, skipAds, DebugViewModel::Then::SlideOut);

  // A phone has them.
  for (const char* name : {"ad inspector", "Get Name", "Get state", "Get DownloadAssetPackAsync", "Get coreEngineAssetPacksDownloaded"})
    console.AddButton(name, [name] { LogInfo(Format("{0}: not available on this machine", name)); });
}
