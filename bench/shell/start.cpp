#include <benchmark/benchmark.h>

#include <thread>

#include "base/Log.h"
#include "data/LocalizationService.h"
#include "engine/files/Content.h"
#include "engine/files/Folders.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Renderer.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Ui.h"
#include "server/GameServer.h"
#include "shell/BuildManager.h"
#include "shell/MainScene.h"
#include "shell/ServiceManager.h"
#include "startup/GameStart.h"
#include "support/GalleryView.h"
#include "tests/TemporaryFolder.h"
#include "ui/UIViewController.h"

// From nothing to the first picture: all managers, settings, time, catalogue and texts, from a server on this machine.
static void StartToFirstFrame(benchmark::State& state) {
  SetLogVolume(LogVolume::Nothing);
  TemporaryFolder server, player;
  const GameServer here({.Folder = server, .Content = ContentFile("../downloads")});
  BuildInfo build = BuildInfo::Load(ContentFile("build.json"), "");
  build.Endpoints.ACP_STORAGE_PATH = here.Url() + "kiv/source/";
  build.Endpoints.ACP_CONTEST_SERVER_PATH = here.Url() + "game/";
  build.Endpoints.TIME_URL = here.Url() + "game/time";
  BuildManager::SetInfo(build);
  Folders::Instance().PersistentData = player;
  for (auto _ : state) {
    Engine engine;
    UIViewController::Clear();
    BuildMainScene();
    bool isReady = false;
    GameStart start(LocalizationService::GetLanguageInfoByTag("en"), [&] { isReady = true; });
    start.Run();
    while (!isReady) engine.Step(0.001f);
    UIViewController::Instance().LoadView<GalleryView>();
    engine.Step(0.001f);
    Painter painter;
    engine.Ui().Draw(painter);
    benchmark::DoNotOptimize(Render(painter, 1080, 2340, Screen::Size()));
    ServiceManager::Clear();
  }
}
BENCHMARK(StartToFirstFrame)->Unit(benchmark::kMillisecond)->UseRealTime();
