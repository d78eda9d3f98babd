#include <gtest/gtest.h>

#include "engine/loop/Engine.h"
#include "engine/ui/LayoutType.h"
#include "engine/ui/Template.h"
#include "ui/animations/AnchorPointsAnimations.h"
#include "ui/animations/AnimationProfile.h"
#include "ui/animations/CopyTransformAnimation.h"
#include "ui/animations/StepAnimations.h"
#include "ui/animations/TransformAnimation.h"
#include "ui/animations/WidgetAnimations.h"

namespace {

struct CurtainView : Component {
  Ref<AnimationProfile> Curtain;
  std::string heard;
  void ClosePanel() { heard += "closed "; }
  void Count(int number) { heard += std::to_string(number) + " "; }
  struct Fields : FieldList<&CurtainView::Curtain> {};
  struct Methods : MethodList<&CurtainView::ClosePanel, &CurtainView::Count> {};
};

const Registered<CurtainView> registered;

class Animations : public testing::Test {
 protected:
  Animations() { engine.Step(0.25f); }  // a play begins in the middle of a frame of that length
  void TearDown() override { Templates::SetSource(nullptr); }

  template <class T>
  T& Add(float seconds) {
    T& animation = engine.Scene().AddChild("widget").Add<T>();
    if constexpr (requires { animation.duration; }) animation.duration = seconds;
    return animation;
  }

  Engine engine;
};

}  // namespace

TEST(OverLerp, LeavesTheRangeUpwardsAboveOneAndDownwardsBelowZero) {
  const struct { float value, start, end, expected; } cases[] = {
      {0.5f, 0, 10, 5}, {1.2f, 0, 10, 12}, {2.5f, 0, 10, 20}, {-0.3f, 0, 10, -3}, {-4, 0, 10, -10}, {1.2f, 10, 0, 2}, {-0.3f, 10, 0, 7}};
  for (const auto& one : cases) EXPECT_NEAR(OverLerp::Lerp(one.value, one.start, one.end), one.expected, 1e-5f) << one.value;
  EXPECT_EQ(OverLerp::Lerp(-0.5f, Vec3(4, 0), Vec3(2, 0)), Vec3(5, 0));
  EXPECT_EQ(OverLerp::Lerp(-0.5f, Vec3(2, 0), Vec3(4, 0)), Vec3(1, 0));
  const Quaternion quarter = Quaternion::FromAngles({0, 0, 90});
  EXPECT_NEAR(OverLerp::Lerp(0.5f, Quaternion(), quarter).Angles().z, 45, 1e-3f);
}

TEST_F(Animations, WaitOnceThenRunAndStayAtTheEnd) {
  ScaleAnimation& pop = Add<ScaleAnimation>(1);
  pop.properties = {{0, 0, 1}, {2, 2, 1}, Curve::Linear()};
  pop.initialDelay = 0.5f;
  pop.Play();
  EXPECT_EQ(pop.Owner().LocalScale().x, 0);
  for (const float expected : {0.f, 0.f, 0.f, 0.5f, 1.f, 1.5f, 2.f, 2.f}) {
    EXPECT_FLOAT_EQ(pop.Owner().LocalScale().x, expected);
    engine.Step(0.25f);
  }
}

TEST_F(Animations, ALoopEndsWithTheRunInWhichItWasSwitchedOff) {
  CanvasFadeAnimation& fade = Add<CanvasFadeAnimation>(1);
  fade.target = &fade.Owner().Add<CanvasGroup>();
  fade.bounceCurve = Curve::Linear();
  fade.loop = true;
  fade.Play();
  for (int i = 0; i < 6; ++i) engine.Step(0.25f);
  EXPECT_FLOAT_EQ(fade.target->Alpha, 0.5f);
  fade.SetEnabled(false);
  for (int i = 0; i < 6; ++i) engine.Step(0.25f);
  EXPECT_EQ(fade.target->Alpha, 1);
}

TEST_F(Animations, WithoutAResetTheOldRunGoesOnBesideTheNewOne) {
  for (const bool reset : {false, true}) {
    PositionAnimation& move = Add<PositionAnimation>(1);
    move.properties = {{}, {8, 0}, Curve::Linear()};
    move.resetOnPlay = reset;
    move.Play();
    engine.Step(0.25f);
    move.Play();
    engine.Step(0.25f);
    EXPECT_FLOAT_EQ(move.Timer(), reset ? 0.5f : 0.75f);
  }
}

TEST_F(Animations, AColourStartsOverWhenItIsPlayedAgain) {
  ImageColorAnimation& blush = Add<ImageColorAnimation>(1);
  blush.target = &blush.Owner().Add<Image>();
  blush.startValue = {0, 0, 0, 1};
  blush.bounceCurve = Curve::Linear();
  blush.lockToEndValue = true;
  blush.Play();
  for (int i = 0; i < 3; ++i) engine.Step(0.25f);
  EXPECT_FLOAT_EQ(blush.target->Color.r, 0.5f);
  blush.Play();
  EXPECT_EQ(blush.target->Color.r, 0);
  engine.Step(0.25f);
  EXPECT_FLOAT_EQ(blush.Timer(), 0.25f);
  blush.Owner().SetActive(false);  // ends it half way
  blush.Owner().SetActive(true);
  blush.Play();
  for (int i = 0; i < 6; ++i) engine.Step(0.25f);
  EXPECT_EQ(blush.target->Color.r, 1);
}

TEST_F(Animations, APathGoesThroughItsPointsAndTellsOnce) {
  AnchorPointsAnimations& path = Add<AnchorPointsAnimations>(0.5f);
  path.properties = {{5, 5}, {}, Curve::Linear()};
  int ends = 0;
  path.OnAnimationEnd = [&] { ++ends; };
  path.points = {{0, 0}};
  path.Play();
  EXPECT_EQ(path.Owner().UiRect().AnchoredPosition, (Vec2{5, 5}));
  EXPECT_EQ(ends, 1);
  path.points = {{0, 0}, {10, 0}, {10, 20}};
  path.OnAnimationEnd = [&] { ++ends; };
  path.Play();
  engine.Step(0.25f);
  EXPECT_EQ(path.Owner().UiRect().AnchoredPosition, (Vec2{5, 0}));
  for (int i = 0; i < 8; ++i) engine.Step(0.25f);
  EXPECT_EQ(path.Owner().UiRect().AnchoredPosition, (Vec2{10, 20}));
  EXPECT_EQ(ends, 2);
}

TEST_F(Animations, ACopyFollowsBothEndsWhileTheyMove) {
  CopyTransformAnimation& copy = Add<CopyTransformAnimation>(1);
  Object &from = engine.Scene().AddChild("from"), &to = engine.Scene().AddChild("to"), &moved = engine.Scene().AddChild("moved");
  copy.startTransform = &from, copy.endTransform = &to, copy.target = &moved;
  copy.bounceCurve = Curve::Linear();
  copy.Play();
  to.SetPosition({8, 0});
  engine.Step(0.5f);
  EXPECT_EQ(moved.Position(), Vec3(2, 0));
  to.SetPosition({0, 8});
  engine.Step(0.5f);
  EXPECT_EQ(moved.Position(), Vec3(0, 6));
  engine.Step(0.5f);
  EXPECT_EQ(moved.Position(), Vec3(0, 8));
}

TEST_F(Animations, AnAnimatorStandsOnItsFirstFrameUntilItsTurn) {
  TriggerAnimation& trigger = Add<TriggerAnimation>(0);
  float shown = -1;
  const AnimatorController flip{{{"Flip", 1, false, [&](Object&, float part) { shown = part; }}}};
  trigger.animator = &trigger.Owner().Add<Animator>();
  trigger.animator->Controller = std::make_shared<AnimatorController>(flip);
  trigger.stateName = "Flip";
  trigger.initialDelay = 0.5f;
  trigger.Play();
  engine.Step(0.25f);
  EXPECT_EQ(shown, 0);
  engine.Step(0.25f);
  engine.Step(0.25f);
  EXPECT_EQ(shown, 0.25f);
}

TEST_F(Animations, GroupsOfALayoutMoveItsWidgetsAndCallItsScreen) {
  Templates::SetSource([](std::string_view name) -> std::string {
    return name != "CurtainView" ? "" : R"json({ "children": [
      { "name": "Curtain", "AnimationProfile": {
          "Open": { "CanvasFadeAnimation": { "target": "Cloth", "duration": 0.2 }, "eventDelay": 0.2, "onEnd": "Count(3)",
                    "ScaleAnimation": [ { "target": "Cloth" }, { "target": "Rod", "initialDelay": 0.1 } ] },
          "Close": { "eventDelay": 0.4, "onEnd": "ClosePanel" } } },
      { "name": "Cloth", "CanvasGroup": {} }, { "name": "Rod" } ] })json";
  });
  CurtainView& view = *Templates::Find("CurtainView")->CopyTo(engine.Scene()).Get<CurtainView>();
  EXPECT_EQ(Templates::Faults("CurtainView"), std::vector<std::string>());
  EXPECT_EQ(view.Curtain->GetAnimationGroup("Open").animations.size(), 3u);
  view.Curtain->Play("Open", [&] { view.heard += "open "; });
  EXPECT_EQ(view.Owner().FindChild("Cloth")->Get<CanvasGroup>()->Alpha, 0);
  for (int i = 0; i < 4; ++i) engine.Step(0.1f);
  EXPECT_EQ(view.Owner().FindChild("Cloth")->Get<CanvasGroup>()->Alpha, 1);
  EXPECT_EQ(view.heard, "3 open ");
  view.Curtain->Play("Open");
  view.Curtain->Play("Close");  // of a group that is cut short nobody hears the end
  for (int i = 0; i < 6; ++i) engine.Step(0.1f);
  EXPECT_EQ(view.heard, "3 open closed ");
}

TEST_F(Animations, AGroupThatTheLayoutLeavesOutStillEnds) {
  AnimationProfile& profile = Add<AnimationProfile>(0);
  bool closed = false;
  profile.Play("Close", [&] { closed = true; });
  engine.Step(0);
  EXPECT_TRUE(closed);
}

TEST_F(Animations, PicturesSlideObjectsTurnAndOthersAppear) {
  RawImageRectAnimation& slide = Add<RawImageRectAnimation>(0.5f);
  slide.target = &slide.Owner().Add<RawImage>();
  slide.endValue = {0.5f, 0, 0.5f, 1};
  slide.lockToEndValue = true;
  RotationAnimation& turn = Add<RotationAnimation>(0.5f);
  turn.properties.endValue = {0, 0, 90};
  SetActiveAnimation& appear = Add<SetActiveAnimation>(0);
  Object& star = engine.Scene().AddChild("star");
  appear.target = {&star};
  appear.initialDelay = 0.5f;
  for (BaseAnimation* animation : std::initializer_list<BaseAnimation*>{&slide, &turn, &appear}) animation->Play();
  EXPECT_FALSE(star.ActiveSelf());
  for (int i = 0; i < 5; ++i) engine.Step(0.25f);
  EXPECT_EQ(slide.target->Part, (Rect{0.5f, 0, 0.5f, 1}));
  EXPECT_NEAR(turn.Owner().LocalRotation().Angles().z, 90, 1e-3f);
  EXPECT_TRUE(star.ActiveSelf());
}

TEST_F(Animations, SomethingElseSaysHowFarACopyHasCome) {
  CopyTransformControlledAnimation& copy = Add<CopyTransformControlledAnimation>(0);
  Object &from = engine.Scene().AddChild("from"), &to = engine.Scene().AddChild("to");
  to.SetPosition({8, 0});
  copy.startTransform = &from, copy.endTransform = &to, copy.target = &copy.Owner();
  copy.bounceCurve = Curve::Linear();
  copy.Play();
  for (const float at : {0.25f, 0.75f, 0.5f, 2.f}) {
    copy.t = at;
    engine.Step(0.25f);
    EXPECT_EQ(copy.Owner().Position(), Vec3(std::min(at, 1.f) * 8, 0));
  }
}

TEST_F(Animations, MovementsOfAGroupArePlayedByName) {
  TransformAnimationGroup& group = Add<TransformAnimationGroup>(0);
  group.target = &engine.Scene().AddChild("card");
  TransformPropertiesName flip{"Flip", {.duration = 0.5f}};
  flip.properties.rotation.endValue = {0, 180, 0};
  flip.properties.scale = {{1, 1, 1}, {2, 2, 2}};
  group.TransformProperties = {flip};
  int ends = 0;
  group.Play("Flop", [&] { ++ends; });
  group.Play("Flip", [&] { ++ends; });
  for (int i = 0; i < 5; ++i) engine.Step(0.25f);
  EXPECT_EQ(group.target->LocalScale(), Vec3(2, 2, 2));
  EXPECT_EQ(ends, 1);
}
