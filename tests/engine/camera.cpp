#include <gmock/gmock.h>

#include "engine/graphics/Camera.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Renderer.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Ui.h"
#include "tests/engine/ui_fixture.h"

namespace {

constexpr Color Red{1, 0, 0, 1}, Green{0, 1, 0, 1};

MATCHER_P(Looks, color, "") { return arg[0] == color.r * 255 && arg[1] == color.g * 255 && arg[2] == color.b * 255; }

// A green screen, and a camera before it that sees a red box in the middle third of its own canvas.
class Cameras : public UiTest {
 protected:
  Camera& camera = engine.Scene().AddChild("camera").Add<Camera>();
  Image& box = MakeBox("box", {360, 780, 360, 780}, &engine.Scene().AddChild("backdrop").Add<Canvas>().Owner());

  Cameras() {
    canvas.Get<Canvas>()->RenderMode = RenderMode::ScreenSpaceCamera;
    MakeBox("green", {0, 0, 1080, 2340}).Box->paint = Green;
    box.Box->paint = Red;
    const auto backdrop = Canvas::Of(box.Owner());
    backdrop->RenderMode = RenderMode::ScreenSpaceCamera;
    backdrop->WorldCamera = &camera.Owner();
    camera.Depth = 2;
    engine.Step(0.1f);
  }

  Picture ScreenPicture() {
    Painter painter;
    engine.Ui().Draw(painter);
    return Render(painter, 108, 234, Screen::Size());
  }
};

TEST_F(Cameras, ShowTheMiddleOfWhatTheySeeOnTheirPartOfTheScreen) {
  EXPECT_THAT(ScreenPicture().At(54, 117), Looks(Red));
  camera.View.x = -0.5f;  // the left half of the screen remains
  const Picture half = ScreenPicture();
  EXPECT_THAT(half.At(27, 117), Looks(Red));
  EXPECT_THAT(half.At(50, 117), Looks(Green));
  EXPECT_EQ(engine.Ui().GraphicAt({270, 1170})->Name(), "box");
  EXPECT_EQ(engine.Ui().GraphicAt({540, 1170})->Name(), "green");

  camera.View.x = -1;
  EXPECT_THAT(ScreenPicture().At(0, 117), Looks(Green));
  camera.View.x = 0;
  camera.Depth = -1;
  EXPECT_THAT(ScreenPicture().At(54, 117), Looks(Green)) << "behind the screen's canvas";
}

TEST_F(Cameras, MakePicturesOfAnyShapeWithoutSqueezing) {
  const Picture square = camera.ToPicture(108, 108);
  EXPECT_THAT(square.At(54, 54), Looks(Red));
  EXPECT_EQ(square.At(30, 54)[3], 0);
  EXPECT_THAT(square.At(54, 17), Looks(Red)) << "higher than it is wide, as on the screen";
  camera.Layers = 1 << 5;
  camera.Background = Green;
  EXPECT_THAT(camera.ToPicture(10, 10).At(5, 5), Looks(Green));
  EXPECT_EQ(engine.Ui().GraphicAt({540, 1170})->Name(), "green") << "what it doesn't see can't be touched";
}

}  // namespace
