#include <benchmark/benchmark.h>

#include "base/Log.h"
#include "base/io/WholeFile.h"
#include "engine/files/Folders.h"
#include "engine/loop/Engine.h"
#include "server/Listener.h"
#include "shell/BuildManager.h"
#include "shell/MainScene.h"
#include "shell/NetworkManager.h"
#include "shell/ResourcesManager.h"
#include "tests/TemporaryFolder.h"
#include "ui/UIViewController.h"

namespace {

// The running game and a server that answers at once.
struct Game {
  Game() {
    SetLogVolume(LogVolume::Nothing);
    Folders::Instance().PersistentData = folder;
    BuildInfo build;
    build.Endpoints.ACP_CONTEST_SERVER_PATH = build.Endpoints.ACP_STORAGE_PATH = Format("http://127.0.0.1:{0}/", server.Port());
    BuildManager::SetInfo(build);
    UIViewController::Clear();
    BuildMainScene();
    engine.Step(0);
  }
  static Answer Reply(const Call& call) { return {.Status = call.Header("If-Modified-Since").empty() ? 200 : 304, .Body = "[]"}; }

  TemporaryFolder folder;
  Listener server{0, Reply};
  Engine engine;
};

double Seconds(const std::function<void()>& work) {
  const auto start = std::chrono::steady_clock::now();
  work();
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

}  // namespace

// What one call of the game's server takes from the frames: asking, and the frame in which the answer is heard.
static void RequestOnTheMainThread(benchmark::State& state) {
  Game game;
  for (auto _ : state) {
    bool isAnswered = false;
    const auto hear = [&](NetworkStatus, const std::string&) { isAnswered = true; };
    double spent = Seconds([&] { NetworkManager::Instance()->GetResponse("action", "", {{"contest_id", "1"}}, hear); });
    while (!isAnswered) {
      std::this_thread::sleep_for(std::chrono::microseconds(100));
      const double frame = Seconds([&] { game.engine.Step(0); });
      if (isAnswered) spent += frame;
    }
    state.SetIterationTime(spent);
  }
}
BENCHMARK(RequestOnTheMainThread)->UseManualTime()->Unit(benchmark::kMicrosecond);

// A file that the mirror holds, with the question for news that goes out behind it.
static void LoadFromMirror(benchmark::State& state) {
  Game game;
  WriteWholeFile(game.folder / "Images/hat.png", std::string(std::size_t(state.range(0)), 'x'));
  const auto read = [](bool, const std::string&, const ResourcesManager::Content& content) {
    benchmark::DoNotOptimize(ReadUpTo(*content).data());
  };
  for (auto _ : state) {
    state.SetIterationTime(Seconds([&] { ResourcesManager::Instance()->Load("Images/hat.png", read); }));
    game.engine.Step(0);
  }
}
BENCHMARK(LoadFromMirror)->Arg(10'000)->Arg(1'000'000)->UseManualTime()->Unit(benchmark::kMicrosecond);

static void PlainRead(benchmark::State& state) {
  const TemporaryFolder folder;
  WriteWholeFile(folder / "hat.png", std::string(std::size_t(state.range(0)), 'x'));
  for (auto _ : state) benchmark::DoNotOptimize(ReadWholeFile(folder / "hat.png")->data());
}
BENCHMARK(PlainRead)->Arg(10'000)->Arg(1'000'000)->Unit(benchmark::kMicrosecond);
