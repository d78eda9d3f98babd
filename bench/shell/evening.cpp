#include <benchmark/benchmark.h>

#include <ctime>

#include "avatar/CharacterManager.h"
#include "base/Log.h"
#include "challenges/BattleResultView.h"
#include "challenges/BattleService.h"
#include "data/AppDataService.h"
#include "data/db/Battle.h"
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
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    while (!isSo())
      if (Frame(); std::chrono::steady_clock::now() > end) throw std::runtime_error("a screen doesn't come: was all of the game built?");
  }
  void Play(int frames) {
    while (frames-- > 0) Frame();
  }
  // How long the main thread worked at the longest of the frames since the last report, and at how many of them for too long.
  void Report(benchmark::State& state) {
    constexpr double InTime = 1000 / 60.;
    state.counters["longest frame"] = std::ranges::max(frames_);
    state.counters["too long"] = double(std::ranges::count_if(frames_, [](double frame) { return frame > InTime; }));
    ForgetFrames();
  }
  double TakeLongestFrame() {
    const double longest = std::ranges::max(frames_);
    ForgetFrames();
    return longest;
  }
  void ForgetFrames() { frames_.clear(); }

 private:
  void Frame() {
    const double start = Milliseconds();
    engine_.Step(1 / 60.f);
    if (picture_.TakeDown(engine_.Ui(), View, FigurePace::EveryOther)) picture_.Draw(renderer_, true);
    window_.Wait();
    frames_.push_back(Milliseconds() - start);
    pace_.Wait([&] { engine_.Step(.001f); });
  }

  static constexpr Viewport View{0, 0, 540, 1170};

  LocalServer server_;
  Engine engine_;
  Renderer& renderer_ = Renderer::Current();
  const RenderTarget window_{View.width, View.height};
  ScreenPicture picture_;
  FramePace pace_{1 / 60.f};
  std::vector<double> frames_;  // in milliseconds, since the last report
};

// After a year there is a letter for each of so many contests.
void FillInbox(int letters) {
  const auto player = Service<UserDataService>().Get();
  std::vector<std::shared_ptr<InBoxObject>> inbox;
  for (int contest = 1; contest <= letters; ++contest) {
    const auto entry = std::make_shared<ContestEntityInfo>(ContestEntityInfo{
        .contest_id = 100'000 + contest, .contest_name = "Rain on the Boulevard",
        .equipment_meta = {{57, 97, 154, 187, 319, 348, 371, 387}},
        .rank = "3", .score = "4.5", .rewarded = true, .submitted_count = 1});
    player->UserData->ContestEntityInfoList.push_back(entry);
    inbox.push_back(std::make_shared<InBoxObject>(InBoxObject{
        .Id = Format("Contest_{0}", entry->contest_id), .InBoxObjectType = InBoxObjectType::CHALLENGE_RESULT,
        .ShortDescription = entry->contest_name, .ContestEntityInfo = entry, .IsRead = true, .IsRewarded = true}));
  }
  player->UserData->SaveList<&UserData::ContestEntityInfoList>();
  player->UpdateInBoxObject(inbox);
}

void EveningBegins(benchmark::State& state) {
  Evening evening;
  FillInbox(int(state.range(0)));
  evening.ComeBack();
  evening.ForgetFrames();
  for (auto _ : state) evening.ComeBack();
  evening.Report(state);
}
BENCHMARK(EveningBegins)->Arg(0)->Arg(1800)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5);

void OpenDressingRoom(Evening& evening) {
  evening.ComeBack();
  evening.Play(60);
  evening.ForgetFrames();
  UIViewController::Instance().LoadView<DressupView>([](auto&, auto& dressup) { dressup.Init(); });
  evening.PlayUntil([] { return Evening::Screen<DressupView>() && Evening::Screen<DressupView>()->ViewModel().IsDressed(); });
  evening.Play(60);
}

// The first time in a run, until a second after it.
void EveningInTheDressingRoom(benchmark::State& state) {
  Evening evening;
  for (auto _ : state) OpenDressingRoom(evening);
  evening.Report(state);
}
BENCHMARK(EveningInTheDressingRoom)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(1);

// By step, the longest frame of each: to open the treasury, to look at all that is on offer, and at the pieces of one deal.
using Steps = std::vector<std::pair<std::string, double>>;
Steps GoShopping(Evening& evening) {
  Steps steps;
  const auto measure = [&](const char* step, const std::function<void()>& begin) {
    evening.ForgetFrames();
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

// One after the other appears, with clothes that nobody has seen before.
void EveningAmongCategories(benchmark::State& state) {
  Evening evening;
  OpenDressingRoom(evening);
  evening.ForgetFrames();
  auto& dressup = Evening::Screen<DressupView>()->ViewModel();
  std::size_t next = 0;
  for (auto _ : state) {
    BasicIconElementViewModel& category = *dressup.CategoryHeaderVMList().front()->Items.at(next++);
    category.OnBtnClicked(category);
    evening.Play(60);
    dressup.OnProductTabBackBtnClicked();
    evening.Play(30);
  }
  evening.Report(state);
}
BENCHMARK(EveningAmongCategories)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(4);

// Two figures in the heaviest clothes, from when the photo was taken until one has won.
void EveningWithARival(benchmark::State& state) {
  const std::vector<int> outfit = {57, 97, 154, 187, 319, 348, 371, 387, 395, 415, 437}, hers = {3, 192, 322, 400, 348, 361, 247, 409, 431};
  Evening evening;
  evening.ComeBack();
  Service<UserDataService>()->UpdateCurrentBattleId(101);
  const auto battle = Service<BattleService>()->GetCurrentPlayingBattle();
  bool isWorn = false;
  CharacterManager::Instance()->WearProduct(Service<AppDataService>()->GetProductsByProductId(outfit), [&] { isWorn = true; });
  evening.PlayUntil([&] { return isWorn; });
  Service<BattleService>()->Submit(*battle);
  evening.Play(60);
  evening.ForgetFrames();
  for (auto _ : state) {
    UIViewController::Instance().LoadView<BattleResultView>([&](auto&, auto& result) { result.Init(battle, {.EquipmentMeta = {hers}}); });
    evening.Play(300);
  }
  evening.Report(state);
}
BENCHMARK(EveningWithARival)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(1);

}  // namespace
