#include <gmock/gmock.h>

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
  for (const auto& [anchor, length, size] :
       {std::tuple{ImageAnchor::NONE, 80.f, Vec2{40, 20}}, {ImageAnchor::WIDTH, 80.f, Vec2{80, 40}}, {ImageAnchor::HEIGHT, 80.f, Vec2{160, 80}}}) {
    ImageExtensions::SetNativeSize(image, anchor, length);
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
