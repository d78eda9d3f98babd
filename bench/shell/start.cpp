#include <benchmark/benchmark.h>
#include <sys/resource.h>

#include <cstdlib>
#include <regex>

#include "base/io/WholeFile.h"
#include "engine/files/Content.h"
#include "server/Account.h"
#include "server/GameServer.h"
#include "tests/TemporaryFolder.h"

namespace {

namespace fs = std::filesystem;

// The game of this build with settings in which no event runs.
fs::path WithoutEvents(const fs::path& folder) {
  constexpr const char* Settings = "remote_config.json";
  fs::create_directories(folder / "content");
  for (const auto& entry : fs::directory_iterator(ContentFile("")))
    if (entry.path().filename() != Settings) fs::create_symlink(entry.path(), folder / "content" / entry.path().filename());
  const std::regex events(R"re(("(enable_)?(spin_wheel|gem_stash|growth_fund|Endless\w+)(_version)?": )\d+)re", std::regex::icase);
  WriteWholeFile(folder / "content" / Settings, std::regex_replace(ReadWholeFile(ContentFile(Settings)).value(), events, "$010"));
  fs::create_symlink(ContentFile("../downloads"), folder / "downloads");
  fs::copy(ContentFile("../atelier"), folder / "atelier");
  return folder / "atelier";
}

// Of all games that have ended, so that other programs on the machine don't count.
double ProcessorMilliseconds() {
  rusage used;
  getrusage(RUSAGE_CHILDREN, &used);
  const auto milliseconds = [](const timeval& time) { return double(time.tv_sec) * 1e3 + double(time.tv_usec) / 1e3; };
  return milliseconds(used.ru_utime) + milliseconds(used.ru_stime);
}

// The game itself, in a process that has loaded, drawn and remembered nothing yet: from the command until its first picture
// lies in a file. The first time on a device the catalogue has to be fetched, too.
void StartToFirstPicture(benchmark::State& state, bool isFirstTime, bool hasEvents) {
  const TemporaryFolder folder;
  const fs::path player = folder / "player/atelier", server = folder / "server";
  const fs::path program = hasEvents ? ContentFile("../atelier") : WithoutEvents(folder / "quiet");
  Account account = ReadAccount(server / "server.json");
  const GameServer here(
      {.Folder = server, .Content = ContentFile("../downloads"), .UserName = account.username, .Password = account.password});
  account.url = here.Url();
  const std::string command = "XDG_DATA_HOME=" + player.parent_path().string() + " " + program.string() + " --pictures " +
                              (folder / "pictures").string() + " --screen PopupView > /dev/null 2>&1";
  const auto start = [&] { return std::system(command.c_str()) == 0; };
  WriteAccount(player / "server/server.json", account);
  if (!start()) return state.SkipWithError("the game doesn't start");
  const double before = ProcessorMilliseconds();
  for (auto _ : state) {
    state.PauseTiming();
    if (isFirstTime) fs::remove_all(player);
    WriteAccount(player / "server/server.json", account);
    state.ResumeTiming();
    if (!start()) return state.SkipWithError("the game doesn't start");
  }
  state.counters["processor"] = benchmark::Counter(ProcessorMilliseconds() - before, benchmark::Counter::kAvgIterations);
}

}  // namespace

BENCHMARK_CAPTURE(StartToFirstPicture, FirstTime, true, true)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK_CAPTURE(StartToFirstPicture, Later, false, true)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK_CAPTURE(StartToFirstPicture, LaterWithoutEvents, false, false)->Unit(benchmark::kMillisecond)->UseRealTime();
