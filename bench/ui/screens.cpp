#include <benchmark/benchmark.h>

#include <ctime>

#include "engine/graphics/ScreenPicture.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Template.h"
#include "engine/ui/Ui.h"
#include "shell/MainScene.h"
#include "ui/BindingManager.h"
#include "ui/PopupView.h"
#include "ui/UIViewController.h"

namespace {

struct Game {
  Game() {
    SetLogVolume(LogVolume::Warnings);
    UIViewController::Clear();
    BuildMainScene();
    engine.Step(0.016f);
  }
  Engine engine;
};

// From the call until its first frame is laid out. What follows is the same for every frame. The first time in a run its
// template is made, too.
void OpenAPopup(benchmark::State& state, bool isFirstTime) {
  Game game;
  UIViewController& screens = UIViewController::Instance();
  for (auto _ : state) {
    if (isFirstTime) Templates::Forget();
    screens.LoadView<PopupView>([](auto&, auto& popup) {
      popup.Init("Shall we send word?", "The jury needs a while.", "setting_notification", PopupButtonInfo{"Yes"}, PopupButtonInfo{"No"});
    });
    game.engine.Step(0.016f);
    state.PauseTiming();
    screens.CloseAllView<PopupView>();
    for (int i = 0; i < 3; ++i) game.engine.Step(0.5f);
    state.ResumeTiming();
  }
}

// What a second takes of the processor, by all threads, while nobody touches anything.
void ASecondOfAStillScreen(benchmark::State& state) {
  Game game;
  UIViewController::Instance().LoadView<PopupView>([](auto&, auto& popup) {
    popup.Init("Shall we send word?", "The jury needs a while.", PopupButtonInfo{"Yes"});
  });
  for (int i = 0; i < 60; ++i) game.engine.Step(0.05f);
  ScreenPicture picture;
  for (auto _ : state) {
    const std::clock_t start = std::clock();
    for (int frame = 0; frame < 60; ++frame) {
      game.engine.Step(1 / 60.f);
      picture.TakeDown(game.engine.Ui(), {0, 0, 540, 1170});
    }
    state.SetIterationTime(double(std::clock() - start) / CLOCKS_PER_SEC);
  }
}

struct Purse : BaseViewModel {
  int Coin() const { return coins; }
  void SetCoin(int amount) {
    coins = amount;
    OnPropertyChanged<&Purse::Coin>();
  }
  int coins = 0;
};

struct Shelf : NotifyPropertyBase {
  Shelf() {
    for (int i = 0; i < 100; ++i) labels.push_back(&engine.Scene().AddChild("label").Add<Text>());
  }
  Engine engine;
  std::vector<Ref<Text>> labels;
};

void ChangeAPropertyOf100Widgets(benchmark::State& state) {
  Shelf shelf;
  Purse purse;
  for (const auto& label : shelf.labels) shelf.RegisterBind(purse.Bind<&Purse::Coin>(&shelf, label));
  for (auto _ : state) purse.SetCoin(purse.coins + 1);
}

void Set100WidgetsPlainly(benchmark::State& state) {
  Shelf shelf;
  int coins = 0;
  for (auto _ : state) {
    ++coins;
    for (const auto& label : shelf.labels) label->SetText(ToText(coins));
  }
}

}  // namespace

BENCHMARK_CAPTURE(OpenAPopup, FirstTime, true)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(OpenAPopup, Again, false)->Unit(benchmark::kMicrosecond);
BENCHMARK(ASecondOfAStillScreen)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK(ChangeAPropertyOf100Widgets);
BENCHMARK(Set100WidgetsPlainly);
