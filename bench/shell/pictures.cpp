#include <benchmark/benchmark.h>

#include <ctime>
#include <random>

#include "base/Log.h"
#include "base/io/WholeFile.h"
#include "engine/data/Picture.h"
#include "engine/files/Folders.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Renderer.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Ui.h"
#include "shell/ResourcesManager.h"
#include "tests/TemporaryFolder.h"
#include "ui/PictureRequests.h"

namespace {

constexpr int Thumbnails = 20, Side = 512;

// Of this thread alone, so that other programs don't count.
double Seconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

std::string Thumbnail() {
  std::mt19937 random;
  Picture picture(Side, Side);
  for (std::size_t i = 0; i < picture.pixels.size(); ++i)
    picture.pixels[i] = i % 4 == 3 ? 255 : std::uint8_t(i / 4 % Side / 4 + i / 4 / Side / 4 + random() % 8);
  const Bytes png = EncodePng(picture);
  return {png.begin(), png.end()};
}

std::string NameOf(int i) { return "Images/" + std::to_string(i) + ".png"; }

// A shop page whose pictures lie in the mirror, until all can be seen.
struct ShopPage {
  ShopPage() {
    manager.SourcePath = "http://127.0.0.1:1/";  // has no news of them
    for (int i = 0; i < Thumbnails; ++i) {
      RawImage& image = canvas.AddChild("thumbnail").Add<RawImage>();
      image.Rect().AnchoredPosition = {float(i % 4 - 2) * 250, float(i / 4 - 2) * 250};
      PictureRequests::Load(image, NameOf(i), [this, &image](auto picture) {
        image.SetTexture(std::move(picture));
        ++shown;
      });
    }
  }
  void Frame() {
    engine.Step(1 / 60.f);
    Painter painter;
    engine.Ui().Draw(painter);
    benchmark::DoNotOptimize(Render(painter, 108, 234, Screen::Size()));
  }

  Engine engine;
  ResourcesManager& manager = engine.Scene().AddChild("Resources").Add<ResourcesManager>();
  Object& canvas = engine.Scene().AddChild("canvas").Add<Canvas>().Owner();
  int shown = 0;
};

// While a page of thumbnails appears.
double LongestFrame() {
  double longest = 0, start = Seconds();
  ShopPage page;
  for (bool wereShown = false; !wereShown;) {
    wereShown = page.shown == Thumbnails;
    page.Frame();
    const double now = Seconds();
    longest = std::max(longest, now - std::exchange(start, now));
  }
  return longest;
}

}  // namespace

static void LongestFrameOfAShopPage(benchmark::State& state) {
  SetLogVolume(LogVolume::Nothing);
  const TemporaryFolder folder;
  Folders::Instance().PersistentData = folder;
  const std::string thumbnail = Thumbnail();
  for (int i = 0; i < Thumbnails; ++i) WriteWholeFile(ResourcesManager::GetLocalPath(NameOf(i)), thumbnail);
  LongestFrame();  // the first picture of a run has the driver make its shaders
  for (auto _ : state) state.SetIterationTime(LongestFrame());
}
BENCHMARK(LongestFrameOfAShopPage)->Iterations(5)->UseManualTime()->Unit(benchmark::kMillisecond);
