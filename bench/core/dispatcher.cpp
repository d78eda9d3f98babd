#include <benchmark/benchmark.h>

#include <thread>
#include <vector>

#include "core/threading/UIThreadDispatcher.h"

// From the call on a worker until the action has run on the main thread.
static void EnqueueToRun(benchmark::State& state) {
  constexpr int posts = 100'000;
  const int producers = int(state.range(0));
  UIThreadDispatcher& dispatcher = UIThreadDispatcher::Instantiate();
  for (auto _ : state) {
    int ran = 0;
    std::vector<std::jthread> workers;
    for (int i = 0; i < producers; ++i)
      workers.emplace_back([&] {
        for (int post = 0; post < posts / producers; ++post) dispatcher.InvokeOrEnqueueOnMainThread([&ran] { ++ran; });
      });
    while (ran < posts / producers * producers) dispatcher.Run();
  }
  state.SetItemsProcessed(state.iterations() * posts);
  UIThreadDispatcher::Reset();
}
BENCHMARK(EnqueueToRun)->Arg(1)->Arg(8)->ArgName("producers")->UseRealTime()->Unit(benchmark::kMillisecond);
