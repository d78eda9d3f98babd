#include <gmock/gmock.h>

#include "base/io/WholeFile.h"
#include "core/capture/ScreenCapturer.h"
#include "engine/graphics/Camera.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "tests/TemporaryFolder.h"

namespace {

using testing::ElementsAre;

constexpr Rect LowerHalf{0, 0, 1080, 1170}, Size{0, 0, 54, 60};

// A screen that is red below and green above, and a capturer on a camera that sees it.
class Capture : public testing::Test {
 protected:
  Engine engine;
  Object& object = engine.Scene().AddChild("camera");
  Camera& camera = object.Add<Camera>();
  ScreenCapturer& capturer = object.Add<ScreenCapturer>();
  std::vector<std::shared_ptr<Texture>> photos;
  int failures = 0;

  Capture() {
    Canvas& canvas = engine.Scene().AddChild("canvas").Add<Canvas>();
    canvas.RenderMode = RenderMode::ScreenSpaceCamera;
    canvas.WorldCamera = &object;
    AddBox(canvas.Owner(), {1, 0, 0, 1}, 0);
    AddBox(canvas.Owner(), {0, 1, 0, 1}, 0.5f);
    engine.Step(0.1f);
  }
  static void AddBox(Object& canvas, const Color& color, float from) {
    Object& box = canvas.AddChild("box");
    box.UiRect().Stretch();
    box.UiRect().AnchorMin.y = from;
    box.Add<Image>().Box = BoxStyle{.paint = color};
  }
  void Photograph(const Rect& area, const Rect& size) {
    capturer.CaptureScreen([this](const auto& photo) { photos.push_back(photo); }, [this] { ++failures; }, area, {0, 0, 1, 1}, size);
  }
  static auto At(const Texture& photo, int x, int y) {
    const Picture picture = photo.ToPicture();
    return std::vector(picture.At(x, y), picture.At(x, y) + 3);
  }
};

TEST_F(Capture, ShowsThePartOfTheScreenThatWasAskedFor) {
  Photograph(LowerHalf, Size);
  engine.Step(0.1f);
  EXPECT_TRUE(photos.empty()) << "the frame after this one is taken";
  engine.Step(0.1f);
  ASSERT_EQ(photos.size(), 1u);
  EXPECT_EQ(photos[0]->Width(), 54);
  EXPECT_EQ(photos[0]->Format(), TextureFormat::RGB24);
  EXPECT_THAT(At(*photos[0], 27, 55), ElementsAre(255, 0, 0)) << "nothing of the upper half";

  Photograph({0, 0, 1080, 2340}, {0, 0, 20, 30});
  engine.Step(0.1f);
  engine.Step(0.1f);
  EXPECT_EQ(photos.back(), photos.front()) << "the same texture";
  EXPECT_EQ(photos.back()->Height(), 30);
  EXPECT_THAT(At(*photos.back(), 10, 25), ElementsAre(0, 255, 0));
}

TEST_F(Capture, FailsOnceWhenThereIsNothingToShow) {
  Photograph(LowerHalf, {});
  engine.Step(0.1f);
  engine.Step(0.1f);
  EXPECT_EQ(failures, 1);
  EXPECT_TRUE(photos.empty());
}

TEST_F(Capture, OfTheCameraAloneIsDoneAtOnceAndLeavesItsViewAsItWas) {
  capturer.CapMethod = ScreenCapturer::CapturerMethod::RenderTexture;
  camera.View = {-0.5f, 0, 1, 1};
  Photograph({}, Size);
  ASSERT_EQ(photos.size(), 1u);
  EXPECT_THAT(At(*photos[0], 2, 10), ElementsAre(255, 0, 0));
  EXPECT_EQ(camera.View.x, -0.5f);
  EXPECT_THROW(Photograph({}, {}), std::exception);
  EXPECT_EQ(camera.View.x, -0.5f);
}

TEST_F(Capture, OfOneLayerLeavesOutWhatLiesOverIt) {
  AddBox(engine.Scene().AddChild("overlay").Add<Canvas>().Owner(), {0, 0, 1, 1}, 0);
  const auto keep = [this](const auto& photo) { photos.push_back(photo); };
  capturer.PreserveTextureMemory = false;
  capturer.CaptureCurrentLayer(Size, keep, nullptr);
  engine.Step(0.1f);
  engine.Step(0.1f);
  ASSERT_EQ(photos.size(), 1u);
  EXPECT_THAT(At(*photos[0], 27, 55), ElementsAre(0, 255, 0)) << "blue lies over it";
}

TEST_F(Capture, FilesAreWhatTheirNameSays) {
  const TemporaryFolder folder;
  const auto texture = Texture::Create(2, 2);
  ScreenCapturer::Save(folder / "look.PNG", *texture, false);
  ScreenCapturer::Save(folder / "look.jpg", *texture, true);
  EXPECT_EQ(ReadWholeFile(folder / "look.PNG")->substr(1, 3), "PNG");
  EXPECT_EQ(ReadWholeFile(folder / "look.jpg")->substr(0, 2), "\xFF\xD8");
  EXPECT_FALSE(texture->IsLive());
}

}  // namespace
