#include <gmock/gmock.h>

#include "core/extensions/FingerRecognizer.h"
#include "core/extensions/GestureEventListener.h"
#include "core/extensions/GestureForwardEvents.h"
#include "core/extensions/HoldPressRecognizer.h"
#include "core/extensions/ImageExtensions.h"
#include "core/extensions/ToggleExtensions.h"
#include "engine/input/Input.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Canvas.h"

using testing::ElementsAre;

TEST(ToggleExtensions, TellExactlyOnceOrNotAtAll) {
  Engine engine;
  auto& group = engine.Scene().AddChild("Group").Add<ToggleGroup>();
  auto& toggle = engine.Scene().AddChild("Toggle").Add<Toggle>();
  auto& other = engine.Scene().AddChild("Other").Add<Toggle>();
  toggle.Group = other.Group = &group;
  group.Register(other);
  std::vector<bool> heard;
  toggle.Changed.Connect(&toggle, [&](bool on) { heard.push_back(on); });

  ToggleExtensions::Set(toggle, true, true);
  ToggleExtensions::Set(toggle, true, true);
  EXPECT_THAT(heard, ElementsAre(true, true));
  ToggleExtensions::Set(toggle, false, false);
  EXPECT_EQ(heard.size(), 2u);
  other.SetOn(true);
  ToggleExtensions::Set(toggle, false, true);
  EXPECT_FALSE(other.IsOn());
}

TEST(ImageExtensions, KeepTheShapeOfTheSprite) {
  Engine engine;
  auto& image = engine.Scene().AddChild("Image").Add<Image>();
  SpriteAtlas atlas;
  atlas.Add(Sprite{.Name = "coin", .Texture = Texture::Create(40, 20), .Area = {0, 0, 40, 20}});
  ImageExtensions::SetSprite(image, atlas, "coin");
  for (const auto& [anchor, size] :
       {std::pair{ImageAnchor::NONE, Vec2{40, 20}}, {ImageAnchor::WIDTH, Vec2{80, 40}}, {ImageAnchor::HEIGHT, Vec2{160, 80}}}) {
    ImageExtensions::SetNativeSize(image, anchor, 80);
    EXPECT_EQ(image.Rect().Size(), size);
  }
  ImageExtensions::SetSprite(image, atlas, "missing");
  EXPECT_FALSE(image.Sprite);
}

TEST(HoldPress, IsToldInEachFrameAndForwarded) {
  Engine engine;
  Object& card = engine.Scene().AddChild("Canvas").Add<Canvas>().Owner().AddChild("Card");
  Object& target = engine.Scene().AddChild("Target");
  card.Add<Image>();
  card.Add<HoldPressRecognizer>().EventMessageName = "OnFingerHoldPress";
  auto& forwarder = card.Add<GestureForwardEvents>();
  forwarder.target = &target;
  forwarder.onFingerHoldPress = true;
  int told = 0;
  GestureEventListener::Get(target).onFingerHoldPress = [&](Object&) { ++told; };
  const auto frames = [&](int count) {
    told = 0;
    for (int i = 0; i < count; ++i) engine.Step(0.25f);
    return told;
  };

  const Vec2 at = card.UiRect().WorldRect().Center();
  frames(1);
  engine.Input().Press(at);
  EXPECT_EQ(frames(10), 5) << "begin, three steps, recognised";
  engine.Input().Release(at);
  EXPECT_EQ(frames(1), 0);
  engine.Input().Press(at);
  engine.Input().Move(at + Vec2{500, 0});
  EXPECT_EQ(frames(10), 2) << "begin, failed";
}

// What fingers do on a card, as the card hears it.
struct Fingers : testing::Test {
  Engine engine;
  Object& card = engine.Scene().AddChild("Canvas").Add<Canvas>().Owner().AddChild("Card");
  Input& input = engine.Input();
  Vec2 at;
  std::vector<std::string> heard;
  Gesture last;

  struct Ear : Component, GestureReceiver {
    Fingers* test = nullptr;
    void OnGesture(std::string_view message, const Gesture& gesture) override {
      test->heard.emplace_back(message);
      test->last = gesture;
    }
  };

  void SetUp() override {
    card.Add<Image>();
    card.Add<FingerRecognizer>();
    card.Add<Ear>().test = this;
    engine.Step(0.1f);
    at = card.UiRect().WorldRect().Center();
  }
  std::vector<std::string> Heard() { return std::exchange(heard, {}); }
};

TEST_F(Fingers, TapHoldAndDrag) {
  input.Press(at);
  input.Move(at + Vec2{3, 0});
  input.Release(at + Vec2{3, 0});
  EXPECT_THAT(Heard(), ElementsAre("OnFingerDown", "OnFingerUp", "OnFingerTap"));

  input.Press(at);
  for (int i = 0; i < 9; ++i) engine.Step(0.1f);
  input.Release(at);
  EXPECT_THAT(Heard(), ElementsAre("OnFingerDown", "OnFingerLongPress", "OnFingerUp"));

  input.Press(at);
  input.Move(at + Vec2{20, 0});
  EXPECT_EQ(last.Moved, Vec2(20, 0));
  input.Release(at + Vec2{20, 5});
  EXPECT_THAT(Heard(), ElementsAre("OnFingerDown", "OnFingerDrag", "OnFingerDrag", "OnFingerUp"));
}

TEST_F(Fingers, PinchAndTwist) {
  input.Press(at, 0);
  input.Press(at + Vec2{30, 0}, 1);
  Heard();
  input.Move(at + Vec2{50, 0}, 1);
  EXPECT_THAT(Heard(), ElementsAre("OnFingerPinch"));
  EXPECT_FLOAT_EQ(last.Spread, 20);
  input.Move(at + Vec2{0, 50}, 1);
  EXPECT_THAT(Heard(), ElementsAre("OnFingerTwist"));
  EXPECT_FLOAT_EQ(last.Turned, 90);
  input.Release(at, 0);
  input.Release(at + Vec2{0, 50}, 1);
  EXPECT_THAT(Heard(), ElementsAre("OnFingerUp", "OnFingerUp")) << "two fingers tap nothing";
}
