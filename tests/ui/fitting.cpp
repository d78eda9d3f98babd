#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Screen.h"
#include "player/UserPreferenceService.h"
#include "shell/MainScene.h"
#include "shell/ServiceManager.h"
#include "ui/EnumFactories.h"
#include "ui/UIViewController.h"
#include "ui/widgets/AspectRatioScaler.h"
#include "ui/widgets/ContentSizeFitterEx.h"
#include "ui/widgets/DynamicScrollActivator.h"
#include "ui/widgets/ManualCanvasScaler.h"
#include "ui/widgets/UIDragDetector.h"
#include "ui/widgets/UILock.h"

class Fitting : public testing::Test {
 protected:
  void TearDown() override { Screen::SetSize(Screen::Reference); }
  Engine engine;
  Object& box = engine.Scene().AddChild("box");
};

TEST_F(Fitting, ScreensOfOtherShapesScaleByWidthAndHeight) {
  using namespace ManualCanvasScalerSettings;
  for (const float match : {0.f, 0.5f, 1.f}) EXPECT_FLOAT_EQ(GetScale(match, true), 1);
  Screen::SetSize({1080, 1920});
  EXPECT_NEAR(NormalizedScreenSize().x, 1316.25f, 0.01f);
  EXPECT_FLOAT_EQ(NormalizedScreenSize().y, 2340);
  EXPECT_NEAR(box.Add<ManualCanvasScaler>().Owner().LocalScale().x, 1.104f, 0.001f);
}

TEST_F(Fitting, ANarrowerDeviceShowsThingsLarger) {
  Screen::SetSize({900, 2000});
  const AspectRatioScaler& scaler = box.Add<AspectRatioScaler>();
  EXPECT_NEAR(scaler.Owner().LocalScale().x, 1.0237f, 0.0001f);
  EXPECT_FLOAT_EQ(scaler.DeviceApect(), 0.45f);
}

TEST_F(Fitting, AListGrowsUntilItScrolls) {
  RectTransform& content = box.AddChild("content").UiRect();
  ScrollView& scroll = box.Add<ScrollView>();
  DynamicScrollActivator& fit = box.Add<DynamicScrollActivator>();
  fit.Content = &content, fit.MinHeight = 400, fit.MaxHeight = 800;
  const struct { float content, height; bool scrolls; } cases[] = {{300, 400, false}, {600, 600, false}, {900, 800, true}};
  for (const auto& one : cases) {
    content.SetHeight(one.content);
    engine.Step(0);
    EXPECT_EQ(box.UiRect().Height(), one.height);
    EXPECT_EQ(scroll.Vertical, one.scrolls);
  }
}

TEST_F(Fitting, ALongTextIsHeldWithinItsContainer) {
  box.UiRect().SetSize({400, 100});
  Text& text = box.AddChild("text").Add<Text>();
  text.SetStyle("text");
  ContentSizeFitterEx& fit = text.Owner().Add<ContentSizeFitterEx>();
  fit.RT = &box.UiRect(), fit.WidthOffset = 100;
  const auto widthOf = [&](std::string words) {
    text.SetText(std::move(words));
    engine.Step(0);
    engine.Step(0);
    return text.Rect().Width();
  };
  EXPECT_LT(widthOf("Silk"), 150);
  EXPECT_EQ(widthOf("Silk, velvet, taffeta and a little lace"), 300);
  box.UiRect().SetWidth(500);
  EXPECT_EQ(widthOf(text.Value), 400);
  EXPECT_LT(widthOf("Silk"), 150);
}

TEST_F(Fitting, AFactoryHandsOutWhatWasGivenBackLast) {
  Text& pattern = engine.Scene().AddChild("pattern").Add<Text>();
  GenericFactory<Text> factory(&pattern, box, 2), other(&pattern, box, 1);
  const auto a = factory.Get(), b = factory.Get(), c = factory.Get();
  EXPECT_EQ(a->Owner().SiblingIndex(), 1);
  EXPECT_EQ(b->Owner().SiblingIndex(), 0);
  EXPECT_TRUE(c->Owner().IsActive());
  EXPECT_FALSE(factory.HasItem(other.Get()));
  factory.Return(a);
  factory.Return(a);
  EXPECT_FALSE(a->Owner().IsActive());
  EXPECT_EQ(factory.Get(), a);
  EXPECT_NE(factory.Get(), a);
  factory.Reset();
  EXPECT_FALSE(b->Owner().IsActive());
  EXPECT_EQ(factory.Get()->Owner().SiblingIndex(), box.ChildCount() - 1);
}

TEST_F(Fitting, FactoriesByValueSkipValuesWithoutATemplate) {
  enum class Fruit { Apple, Pear };
  EnumFactories<Fruit, Text>& fruits = box.Add<EnumFactories<Fruit, Text>>();
  fruits.templates = {nullptr, &engine.Scene().AddChild("pear").Add<Text>()};
  const Fruit all[] = {Fruit::Apple, Fruit::Pear};
  fruits.CreateFactories(all);
  EXPECT_EQ(box.ChildCount(), 15);
  EXPECT_FALSE(fruits.Get(Fruit::Apple));
  const auto pear = fruits.Get(Fruit::Pear);
  fruits.ResetPools();
  EXPECT_FALSE(pear->Owner().IsActive());
}

TEST_F(Fitting, SwipesTellTheirWay) {
  UIDragDetector& detector = box.Add<UIDragDetector>();
  std::string heard;
  detector.OnDragLeft.Connect(&detector, [&](float) { heard = "left"; });
  detector.OnDragRight.Connect(&detector, [&](float) { heard = "right"; });
  detector.OnDragUp.Connect(&detector, [&](float) { heard = "up"; });
  detector.OnDragDown.Connect(&detector, [&](float) { heard = "down"; });
  int reports = 1;  // of a mouse, in a frame
  float frame = 0.016f;
  const auto swipe = [&](std::vector<Vec2> moves) {
    heard.clear();
    detector.OnMouseTapDown(true);
    for (const Vec2 move : moves) {
      for (int report = 0; report < reports; ++report) detector.OnDragg(move.x / float(reports), move.y / float(reports));
      engine.Step(frame);
    }
    detector.OnMouseTapDown(false);
    return heard;
  };
  EXPECT_EQ(swipe({{295, 0}, {5, 0}}), "");         // too slow at the end
  EXPECT_EQ(swipe({{295, 90}, {5, 60}}), "down");
  EXPECT_EQ(swipe({{0, 80}, {0, -30}, {0, 60}}), "");  // turned round
  EXPECT_EQ(swipe({{0, -150}, {-120, 0}}), "left");
  EXPECT_EQ(swipe({{0, -70}, {0, -70}}), "up");
  EXPECT_EQ(swipe({{50, 0}}), "");
  EXPECT_EQ(swipe({{0, -70}, {1, 2}, {0, -50}, {-1, 1}}), "up") << "no hand goes quite straight";
  reports = 16;
  EXPECT_EQ(swipe({{0, -70}, {-120, 0}}), "left");
  frame = 0.2f;
  EXPECT_EQ(swipe({{-120, 0}}), "") << "a late frame holds more of a slow way";
  EXPECT_EQ(swipe({{-1500, 0}}), "left");
  frame = 0.016f;
  detector.setDeltaXToSwipe(40);
  EXPECT_EQ(swipe({{50, 0}}), "right");
  heard.clear();
  detector.OnDragg(500, 500);
  detector.OnMouseTapDown(false);
  EXPECT_EQ(heard, "");
}

TEST_F(Fitting, ALockedButtonSaysWhy) {
  BuildMainScene();
  const auto preferences = Service<UserPreferenceService>().Get();
  Object& layer = UIViewController::Instance().GetLayer(UILayer::Top);
  Button& vote = layer.AddChild("vote").Add<Button>();
  vote.Owner().Add<Image>();
  UILock& lock = vote.Owner().Add<UILock>();
  lock.Furnish();
  lock.TargetButton = &vote, lock.TargetImage = vote.Get<Image>();
  std::string heard;
  vote.Clicked.Connect(&vote, [&] { heard += "vote "; });
  const auto tap = [&] {
    for (int i = 0; i < 3; ++i) engine.Step(0.2f);
    engine.Input().Press(vote.Owner().UiRect().WorldRect().Center());
    engine.Step(0);
    engine.Input().Release(vote.Owner().UiRect().WorldRect().Center());
    engine.Step(0);
    return std::exchange(heard, {});
  };
  lock.SetLock(true, [&] { heard += "a "; });
  lock.SetLock(true, [&] { heard += "b "; });
  EXPECT_EQ(lock.TargetImage->Color, Color());
  EXPECT_EQ(tap(), "a ");
  lock.SetLock(false, nullptr);
  EXPECT_EQ(tap(), "vote ");
  lock.LockColor = {0.5f, 0.5f, 0.5f, 1};
  lock.SetLock(true, [&] { heard += "b "; });
  EXPECT_EQ(lock.TargetImage->Color, lock.LockColor);
  EXPECT_EQ(tap(), "b ");
  lock.SetLock(false, nullptr);
  EXPECT_EQ(lock.TargetImage->Color, Color());
  preferences->SetString("FeatureLock", "0");  // the debug console switches locks off
  lock.SetLock(true, nullptr);
  EXPECT_FALSE(lock.IsLocked());
  preferences->SetString("FeatureLock", "1");
}
