#include <benchmark/benchmark.h>

#include <ctime>

#include "base/Log.h"
#include "dressup/DressupView.h"
#include "engine/graphics/RenderTarget.h"
#include "engine/graphics/ScreenPicture.h"
#include "engine/loop/Engine.h"
#include "engine/loop/FramePace.h"
#include "engine/ui/Ui.h"
#include "player/UserDataService.h"
#include "player/screens/NewGameView.h"
#include "shell/GameManager.h"
#include "shell/MainScene.h"
#include "shell/ServiceManager.h"
#include "shop/DealDetailPopupView.h"
#include "shop/DealInfoPopupView.h"
#include "shop/IAPView.h"
#include "startup/HUDView.h"
#include "tests/play/LocalServer.h"
#include "ui/UIViewController.h"

// What a player waits for, on a machine that does nothing else. For frames without a remembered shader:
// MESA_SHADER_CACHE_DISABLE=true build/bench/shell_bench --benchmark_filter=Evening

namespace {

// Of this thread alone, so that other programs don't count.
double Milliseconds() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

// Somebody who has played before, in a window that keeps its picture.
class Evening {
 public:
  Evening() {
    SetLogVolume(LogVolume::Nothing);
    UIViewController::Clear();
    GameManager::OpenFirstScreen = [] { UIViewController::Instance().LoadView<NewGameView>(); };
    BuildMainScene();
    PlayUntil(IsOpen<NewGameView>);
    Screen<NewGameView>()->ViewModel().SignInAnonymous();
    PlayUntil(IsOpen<HUDView>);
  }

  template <class View>
  static Ref<View> Screen() { return UIViewController::Instance().GetView<View>(); }
  template <class View>
  static bool IsOpen() { return bool(Screen<View>()); }

  void ComeBack() {
    Service<UserDataService>()->Save(false);
    engine_.LoadScene([] {
      UIViewController::Clear();
      ServiceManager::Clear();
      BuildMainScene();
    });
    PlayUntil([] { return !IsOpen<HUDView>(); });
    PlayUntil(IsOpen<HUDView>);
  }

  void PlayUntil(const std::function<bool()>& isSo) {
    while (!isSo()) Frame();
  }
  void Play(int frames) {
    while (frames-- > 0) Frame();
  }
  double TakeLongestFrame() { return std::exchange(longest_, 0); }

 private:
  void Frame() {
    const double start = Milliseconds();
    engine_.Step(1 / 60.f);
    if (picture_.TakeDown(engine_.Ui(), View, FigurePace::EveryOther)) picture_.Draw(renderer_, true);
    window_.Wait();
    longest_ = std::max(longest_, Milliseconds() - start);
    pace_.Wait([&] { engine_.Step(.001f); });
  }

  static constexpr Viewport View{0, 0, 540, 1170};

  LocalServer server_;
  Engine engine_;
  Renderer& renderer_ = Renderer::Current();
  const RenderTarget window_{View.width, View.height};
  ScreenPicture picture_;
  FramePace pace_{1 / 60.f};
  double longest_ = 0;
};

void EveningBegins(benchmark::State& state) {
  Evening evening;
  double longest = 0;
  for (auto _ : state) {
    evening.TakeLongestFrame();
    evening.ComeBack();
    longest = std::max(longest, evening.TakeLongestFrame());
  }
  state.counters["longest frame"] = longest;
}
BENCHMARK(EveningBegins)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5);

// The first time in a run, until a second after it.
void EveningInTheDressingRoom(benchmark::State& state) {
  Evening evening;
  evening.ComeBack();
  evening.Play(60);
  evening.TakeLongestFrame();
  for (auto _ : state) {
    UIViewController::Instance().LoadView<DressupView>([](auto&, auto& dressup) { dressup.Init(); });
    evening.PlayUntil([] { return Evening::Screen<DressupView>() && Evening::Screen<DressupView>()->ViewModel().IsDressed(); });
    evening.Play(60);
  }
  state.counters["longest frame"] = evening.TakeLongestFrame();
}
BENCHMARK(EveningInTheDressingRoom)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(1);

// By step, the longest frame of each: to open the treasury, to look at all that is on offer, and at the pieces of one deal.
using Steps = std::vector<std::pair<std::string, double>>;
Steps GoShopping(Evening& evening) {
  Steps steps;
  const auto measure = [&](const char* step, const std::function<void()>& begin) {
    evening.TakeLongestFrame();
    begin();
    evening.Play(40);
    steps.emplace_back(step, evening.TakeLongestFrame());
  };
  UIViewController& screens = UIViewController::Instance();
  measure("treasury", [&] { screens.LoadView<IAPView>(); });
  measure("back", [&] { screens.CloseAllView<IAPView>(); });
  const auto themes = DealService::ActiveDealThemeList();
  measure("deals", [&] { DealService::Show(themes); });
  for (std::size_t i = 0; i < themes.size(); ++i)
    measure("next deal", [] { Evening::Screen<DealInfoPopupView>()->ViewModel().MoveToNextDealTheme(); });
  measure("pieces", [] { Evening::Screen<DealInfoPopupView>()->ViewModel().OnInfoBtnClicked(); });
  screens.CloseAllView<DealDetailPopupView>();
  return steps;
}

// Whatever shows itself at the start is closed again.
void ComeToTheShop(Evening& evening) {
  evening.ComeBack();
  for (int popup = 0; popup < 6; ++popup) {
    evening.Play(60);
    UIViewController::Instance().CloseAllView<IPopupView>();
    UIViewController::Instance().CloseAllView<IQueueView>();
  }
}

// From the second evening on all pictures are on the disk. Of each step its best evening counts: where others use the machine, new
// memory for a picture may take longer than a frame, now here and now there.
void EveningInTheShop(benchmark::State& state) {
  Evening evening;
  Service<UserDataService>()->UserData->SetUserLevel(4);
  DealService::UnlockAllDeals();
  ComeToTheShop(evening);
  GoShopping(evening);
  Steps best;
  for (auto _ : state) {
    ComeToTheShop(evening);
    const Steps steps = GoShopping(evening);
    if (best.empty()) best = steps;
    for (std::size_t i = 0; i < best.size(); ++i) best[i].second = std::min(best[i].second, steps.at(i).second);
  }
  for (const auto& [step, longest] : best) state.counters[step].value = std::max(state.counters[step].value, longest);
}
BENCHMARK(EveningInTheShop)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5);

}  // namespace
