#include <benchmark/benchmark.h>

#include "engine/http/HttpClient.h"
#include "server/Listener.h"
#include "tests/PostedWork.h"

namespace {

using Clock = std::chrono::steady_clock;

double SecondsSince(Clock::time_point start) { return std::chrono::duration<double>(Clock::now() - start).count(); }

// With "waits" the clock also runs while the server answers, as it would for a frame that waits for it.
void Request(benchmark::State& state, bool waits) {
  const Listener server(0, [](const Call&) { return Answer{.Body = R"({"token": "0123456789"})"}; });
  PostedWork work;
  const HttpClient client([&](auto posted) { work.Post(std::move(posted)); });
  const std::string url = "http://127.0.0.1:" + std::to_string(server.Port()) + "/";
  for (auto _ : state) {
    bool isDone = false;
    const auto start = Clock::now();
    client.Make(HttpMethod::Get, url, [&](const auto&) { isDone = true; })->Send();
    const double seconds = SecondsSince(start);
    work.WaitForWork();
    const auto arrived = Clock::now();
    work.RunUntil([&] { return isDone; });
    state.SetIterationTime(waits ? SecondsSince(start) : seconds + SecondsSince(arrived));
  }
}

}  // namespace

BENCHMARK_CAPTURE(Request, OnTheMainThread, false)->UseManualTime();
BENCHMARK_CAPTURE(Request, WaitingForTheServer, true)->UseManualTime();
