#include <benchmark/benchmark.h>

#include <ctime>
#include <numeric>

#include "avatar/AssetOzuManager.h"
#include "avatar/CharacterManager.h"
#include "base/Log.h"
#include "data/AppDataService.h"
#include "data/db/Product.h"
#include "engine/files/Content.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/RenderTarget.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/ScreenPicture.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Ui.h"
#include "shell/SpawnPool.h"
#include "tests/NewRegistry.h"
#include "ui/LoadingView.h"
#include "ui/UIViewController.h"

// She and the clothes that the build has made, all of them downloaded. Run it where the build's folder "content" is found.

namespace {

using Product = CharacterManager::Product;

double MainThreadMilliseconds() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

class Fitting : NewRegistry {
 public:
  Fitting() : manager(Open()) {
    manager.ShowCharacter(true, {}, false);
    Wear({319, 395, 387});  // hair, skin and eyes
  }

  std::vector<Product> Products(const std::vector<int>& ids) { return Service<AppDataService>()->GetProductsByProductId(ids); }
  void Wear(const std::vector<int>& ids) {
    bool isWorn = false;
    manager.WearProduct(Products(ids), [&] { isWorn = true; });
    while (!isWorn) Frame();
    Frame();
  }

  // Everything but the driver's part.
  void Frame() {
    engine.Step(1 / 60.f);
    painter.Clear();
    engine.Ui().Draw(painter);
  }
  void Show(const RenderTarget& target) {
    Renderer::Current().Clear({});
    Renderer::Current().Draw(painter, {0, 0, 1080, 2340}, Screen::Size());
    target.Wait();
  }
  int Triangles() {
    std::size_t corners = 0;
    for (const auto& renderer : manager.MainCharacter()->Owner().GetAllInChildren<SurfaceRenderer>(false))
      if (const auto mesh = renderer->MeshAtRest()) corners += mesh->Triangles().size();
    return int(corners / 3);
  }

  Engine engine;
  CharacterManager& manager;
  Painter painter;

 private:
  CharacterManager& Open() {
    SetLogVolume(LogVolume::Nothing);
    Renderer::Current();
    const auto downloads = ContentFile("../downloads");
    for (const char* packages : {"3DPackages", "Avatar"})
      std::filesystem::create_directory_symlink(downloads / packages, folder / packages);
    std::filesystem::copy(downloads / "appdb/1/app.db", folder / "app.db");
    Service<AppDataService>() = std::make_shared<AppDataService>((folder / "app.db").string());
    engine.Scene().AddChild("ResourcesManager").Add<ResourcesManager>();
    BuildAvatarScene();
    engine.Scene().AddChild("SpawnPool").Add<SpawnPool>();
    Object& overlays = engine.Scene().AddChild("PopupRoot");
    overlays.SetTag("PopupRoot");
    overlays.Add<Canvas>().SortingOrder = 40;
    AssetOzuManager::Instance()->Init({"Avatar/", "3DPackages/Animation/", "3DPackages/Material/"});
    return *CharacterManager::Instance();
  }
};

// Shirt, pleated skirt, jacket and pumps, with make-up, in a pose: about 50,000 triangles.
const std::vector<int> Outfit = {57, 97, 154, 187, 319, 348, 371, 387, 395, 415, 437};

void FrameWithHer(benchmark::State& state) {
  Fitting fitting;
  const RenderTarget target(1080, 2340, int(state.range(0)));
  fitting.Wear(Outfit);
  fitting.Show(target);
  for (auto _ : state) fitting.Frame(), fitting.Show(target);
  state.counters["triangles"] = fitting.Triangles();
}
BENCHMARK(FrameWithHer)->Arg(1)->Arg(4)->ArgName("samples")->Unit(benchmark::kMillisecond)->UseRealTime();

// What the game does itself, before the driver takes over.
void FrameWithoutDriver(benchmark::State& state) {
  Fitting fitting;
  fitting.Wear(Outfit);
  for (auto _ : state) fitting.Frame();
}
BENCHMARK(FrameWithoutDriver)->Unit(benchmark::kMicrosecond);

// What a second takes of the processor, by all threads, in a window that keeps its picture.
void ASecondWithHer(benchmark::State& state, bool isPaused, bool isWaiting) {
  Fitting fitting;
  fitting.Wear(Outfit);
  if (isPaused) fitting.manager.PauseAnimation();
  if (isWaiting) UIViewController::Instance().LoadView<LoadingView>();
  const FigurePace pace = isWaiting ? FigurePace::Still : FigurePace::EveryOther;
  const RenderTarget window(540, 1170);
  ScreenPicture picture;
  const auto runASecond = [&] {
    for (int frame = 0; frame < 60; ++frame) {
      fitting.engine.Step(1 / 60.f);
      if (picture.TakeDown(fitting.engine.Ui(), {0, 0, 540, 1170}, pace)) picture.Draw(Renderer::Current(), true);
    }
    window.Wait();
  };
  runASecond();
  for (auto _ : state) {
    const std::clock_t start = std::clock();
    runASecond();
    state.SetIterationTime(double(std::clock() - start) / CLOCKS_PER_SEC);
  }
}
BENCHMARK_CAPTURE(ASecondWithHer, Moving, false, false)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(ASecondWithHer, Paused, true, false)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(ASecondWithHer, BelowTheLoadingOverlay, false, true)->UseManualTime()->Unit(benchmark::kMillisecond);

// One garment after the other, none of which was ever worn before: from the tap until it is on the screen. A frame counts with
// what the main thread does for it.
void WearFromDisk(benchmark::State& state) {
  Fitting fitting;
  const RenderTarget target(270, 585);  // uploads are as large as on a full screen
  std::vector<int> ids(200);
  std::iota(ids.begin(), ids.end(), 1);
  const auto garments = fitting.Products(ids);
  fitting.Show(target);  // she is there already
  std::size_t next = 0;
  double longest = 0;
  for (auto _ : state) {
    bool isWorn = false;
    double from = MainThreadMilliseconds();
    fitting.manager.WearProduct(garments.at(next++), [&] { isWorn = true; });
    do {
      fitting.Frame();
      fitting.Show(target);
      longest = std::max(longest, MainThreadMilliseconds() - from);
      from = MainThreadMilliseconds();
    } while (!isWorn);
  }
  state.counters["longest frame"] = longest;
}
BENCHMARK(WearFromDisk)->Iterations(150)->Unit(benchmark::kMillisecond)->UseRealTime();

// A whole face on bare skin: eyes, brows, cheeks, lips, lashes, freckles and a star.
void MakeUpFace(benchmark::State& state) {
  Fitting fitting;
  const std::vector<int> bare = {319, 395, 387}, painted = {319, 395, 387, 358, 367, 374, 348, 371, 378, 380};
  fitting.Wear(painted);
  const auto with = fitting.Products(painted), without = fitting.Products(bare);
  auto& girl = *fitting.manager.MainCharacter();
  for (auto _ : state) {
    state.PauseTiming();
    girl.Dress(with, without);
    state.ResumeTiming();
    girl.Dress({}, with);
  }
}
BENCHMARK(MakeUpFace)->Unit(benchmark::kMillisecond);

}  // namespace
