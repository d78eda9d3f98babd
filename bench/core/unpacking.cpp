#include <benchmark/benchmark.h>

#include <cstdlib>
#include <random>

#include "base/io/WholeFile.h"
#include "base/io/ZipWriter.h"
#include "core/io/Archiver.h"
#include "engine/loop/TaskPool.h"
#include "tests/TemporaryFolder.h"

namespace {

// Like the initial bundle: some hundred pictures that hardly shrink, and as many descriptions that do.
struct Bundle {
  TemporaryFolder folder;
  std::string archive = folder / "bundle.zip", target = folder / "out";

  Bundle() {
    std::mt19937 random;
    std::vector<FileToPack> files;
    for (int i = 0; i < 600; ++i) {
      std::string content(100'000, ' ');
      for (char& c : content) c = char(i % 2 ? random() : 'a' + random() % 4);
      const std::string name = "items/" + std::to_string(i) + ".bin";
      WriteWholeFile(folder / name, content);
      files.push_back({folder / name, name});
    }
    WriteZip(archive, files);
  }
};

void Unpack(benchmark::State& state, const auto& run) {
  static const Bundle bundle;
  for (auto _ : state) {
    run(bundle);
    state.PauseTiming();
    std::filesystem::remove_all(bundle.target);
    state.ResumeTiming();
  }
}

void ByArchiver(benchmark::State& state) {
  Unpack(state, [](const Bundle& bundle) {
    Archiver::Decompress(bundle.archive, bundle.target, true);
    TaskPool::Shared().Drain();
  });
}

void ByCommand(benchmark::State& state) {
  Unpack(state, [&](const Bundle& bundle) {
    if (std::system(("unzip -q -o " + bundle.archive + " -d " + bundle.target).c_str()) != 0) state.SkipWithError("unzip is missing");
  });
}

}  // namespace

BENCHMARK(ByArchiver)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(ByCommand)->UseRealTime()->Unit(benchmark::kMillisecond);
