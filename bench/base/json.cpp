#include <benchmark/benchmark.h>

#include "base/Json.h"

// A record read through its field list, and the same by hand.

namespace {

struct Entry {
  int contest_id = 0, rank = 0, score = 0, zoom_level = 0;
  float rating = 0;
  bool is_award = false;
  std::string user_name, photo, outfit;
  std::vector<int> products;
  struct Fields : FieldList<&Entry::contest_id, &Entry::rank, &Entry::score, &Entry::zoom_level, &Entry::rating, &Entry::is_award,
                            &Entry::user_name, &Entry::photo, &Entry::outfit, &Entry::products> {};
};

const JsonText text(R"({"contest_id": 135, "rank": 12, "score": 88, "zoom_level": 2, "rating": 4.5, "is_award": true,
  "user_name": "Clementine", "photo": "Contest/135/12.jpg", "outfit": "A violet dress with a golden belt",
  "products": [9, 11, 17, 24, 21]})");

void ReadByFieldList(benchmark::State& state) {
  for (auto _ : state) {
    Entry entry;
    text.Root().Read(entry);
    benchmark::DoNotOptimize(entry);
  }
}
BENCHMARK(ReadByFieldList);

void ReadByHand(benchmark::State& state) {
  for (auto _ : state) {
    Entry entry;
    const JsonView root = text.Root();
    root["contest_id"].Read(entry.contest_id), root["rank"].Read(entry.rank), root["score"].Read(entry.score);
    root["zoom_level"].Read(entry.zoom_level), root["rating"].Read(entry.rating), root["is_award"].Read(entry.is_award);
    root["user_name"].Read(entry.user_name), root["photo"].Read(entry.photo), root["outfit"].Read(entry.outfit);
    root["products"].Read(entry.products);
    benchmark::DoNotOptimize(entry);
  }
}
BENCHMARK(ReadByHand);

}  // namespace
