#include <benchmark/benchmark.h>

#include "base/Format.h"
#include "engine/graphics/Painter.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/LinearLayoutGroup.h"
#include "engine/ui/Text.h"
#include "engine/ui/Theme.h"
#include "engine/ui/Ui.h"
#include "engine/ui/lists/LoopListView.h"

namespace {

constexpr int Changes = 20;

// A busy screen: 50 cards in a column, each a row of a picture and four texts beside its own box. 500 widgets and more.
struct BusyScreen {
  BusyScreen() {
    Object& column = canvas.AddChild("column");
    column.UiRect().Stretch();
    column.Add<VerticalLayoutGroup>().Spacing = 4;
    for (int i = 0; i < 50; ++i) AddCard(column);
    engine.Step(0.016f);
  }
  void AddCard(Object& column) {
    Object& card = column.AddChild("card");
    card.Add<Image>().SetStyle("card");
    card.Add<HorizontalLayoutGroup>().Spacing = 8;
    for (int i = 0; i < 4; ++i) {
      Object& cell = card.AddChild("cell");
      cell.Add<Image>().SetStyle("cell");
      cell.Add<VerticalLayoutGroup>();
      texts.push_back(&cell.AddChild("text").Add<Text>());
      texts.back()->SetStyle("strong");
    }
    card.AddChild("picture").Add<Image>().SetStyle("badge");
  }
  void Change() {
    for (int i = 0; i < Changes; ++i, ++next) texts[std::size_t(next) % texts.size()]->SetText(Format("{0} coins", next));
  }

  Engine engine;
  Object& canvas = engine.Scene().AddChild("canvas").Add<Canvas>().Owner();
  std::vector<Text*> texts;
  int next = 0;
};

void FrameOf500Widgets(benchmark::State& state, bool draws) {
  BusyScreen screen;
  Painter painter;
  for (auto _ : state) {
    screen.Change();
    screen.engine.Step(0.016f);
    if (!draws) continue;
    painter.Clear();
    screen.engine.Ui().Draw(painter);
  }
}

// What can't be avoided: measuring the texts that have changed.
void TextsOfOneFrame(benchmark::State& state) {
  const TextStyle& style = Theme::Instance().Label("strong").text;
  int next = 0;
  for (auto _ : state)
    for (int i = 0; i < Changes; ++i) {
      const std::string text = Format("{0} coins", ++next);
      benchmark::DoNotOptimize(TextLayout::PreferredSize(text, style).x + TextLayout::PreferredSize(text, style, 200).y);
    }
}

// One notch of 37 units, back and forth over the whole list.
void ScrollAList(benchmark::State& state) {
  const int rows = int(state.range(0));
  Engine engine;
  Object& canvas = engine.Scene().AddChild("canvas").Add<Canvas>().Owner();
  LoopListView& list = canvas.AddChild("list").Add<LoopListView>();
  list.Owner().UiRect().SizeDelta = {1000, 1600};
  list.Furnish();
  Object& pattern = canvas.AddChild("row");
  pattern.UiRect().SizeDelta = {1000, 150};
  pattern.Add<Image>().SetStyle("card");
  list.Templates = {{&pattern, "Row"}};
  list.Init(rows, [](LoopListView& view, int) { return view.Take("Row"); });
  float offset = 0, step = 37;
  for (auto _ : state) {
    offset += step;
    if (offset <= 0 || offset >= list.Scroll().LargestOffset().y) step = -step;
    list.Scroll().SetOffset({0, offset});
  }
}

void EmitSignals(benchmark::State& state) {
  Signal<int> signal;
  int sum = 0;
  const Connection connection = signal.Connect([&](int by) { sum += by; });
  for (auto _ : state)
    for (int i = 0; i < 100'000; ++i) signal.Emit(i);
  benchmark::DoNotOptimize(sum);
}

void CallFunctions(benchmark::State& state) {
  int sum = 0;
  const std::vector<std::function<void(int)>> handlers{[&](int by) { sum += by; }};
  for (auto _ : state)
    for (int i = 0; i < 100'000; ++i)
      for (const auto& handler : handlers) handler(i);
  benchmark::DoNotOptimize(sum);
}

void ChangeAText(benchmark::State& state) {
  Engine engine;
  Text& text = engine.Scene().AddChild("text").Add<Text>();
  text.SetStyle("strong");
  int next = 0;
  for (auto _ : state) {
    text.SetText(Format("{0} coins", ++next));
    benchmark::DoNotOptimize(text.Layout());
  }
}

void SetATextPlainly(benchmark::State& state) {
  const TextStyle& style = Theme::Instance().Label("strong").text;
  int next = 0;
  for (auto _ : state) benchmark::DoNotOptimize(TextLayout::Of(Format("{0} coins", ++next), style, {100, 100}));
}

}  // namespace

BENCHMARK_CAPTURE(FrameOf500Widgets, WithoutDrawing, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(FrameOf500Widgets, WithDrawing, true)->Unit(benchmark::kMicrosecond);
BENCHMARK(TextsOfOneFrame)->Unit(benchmark::kMicrosecond);
BENCHMARK(ScrollAList)->Arg(100)->Arg(10'000)->Arg(100'000);
BENCHMARK(EmitSignals)->Unit(benchmark::kMicrosecond);
BENCHMARK(CallFunctions)->Unit(benchmark::kMicrosecond);
BENCHMARK(ChangeAText);
BENCHMARK(SetATextPlainly);
