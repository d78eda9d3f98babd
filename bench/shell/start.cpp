#include <benchmark/benchmark.h>

#include <chrono>
#include <cstdlib>

#include "engine/files/Content.h"
#include "server/Account.h"
#include "server/GameServer.h"
#include "tests/TemporaryFolder.h"

// The game itself, in a process that has loaded, drawn and remembered nothing yet: from the command until its first picture
// lies in a file. The first time on a device the catalogue has to be fetched, too.
static void StartToFirstPicture(benchmark::State& state, bool isFirstTime) {
  const TemporaryFolder folder;
  const std::filesystem::path player = folder / "player/atelier", server = folder / "server";
  Account account = ReadAccount(server / "server.json");
  const GameServer here({.Folder = server, .Content = ContentFile("../downloads"), .UserName = account.username, .Password = account.password});
  account.url = here.Url();
  const std::string command = "XDG_DATA_HOME=" + player.parent_path().string() + " " + ContentFile("../atelier").string() + " --pictures " +
                              (folder / "pictures").string() + " --screen PopupView > /dev/null 2>&1";
  const auto start = [&] { return std::system(command.c_str()) == 0; };
  WriteAccount(player / "server/server.json", account);
  if (!start()) return state.SkipWithError("the game doesn't start");
  for (auto _ : state) {
    state.PauseTiming();
    if (isFirstTime) std::filesystem::remove_all(player);
    WriteAccount(player / "server/server.json", account);
    state.ResumeTiming();
    if (!start()) return state.SkipWithError("the game doesn't start");
  }
}
BENCHMARK_CAPTURE(StartToFirstPicture, FirstTime, true)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK_CAPTURE(StartToFirstPicture, Later, false)->Unit(benchmark::kMillisecond)->UseRealTime();
