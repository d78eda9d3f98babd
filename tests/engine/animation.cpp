#include <gmock/gmock.h>

#include "engine/animation/AnimationPlayer.h"
#include "engine/loop/Engine.h"

namespace {

// Notes which clip's events it hears, and lets the clip begin anew when told to.
class Listener : public Component, public AnimationListener {
 public:
  std::vector<std::string> heard;
  bool restarts = false;
  void OnAnimationEvent(const AnimationEvent& event) override {
    heard.push_back(event.method + " of " + event.state->Name());
    if (restarts) event.state->Time = 0;
  }
};

class Animation : public testing::Test {
 protected:
  Engine engine;
  Object& avatar = engine.Scene().AddChild("Avatar");
  Object& hip = avatar.AddChild("Hip");
  Object& knee = hip.AddChild("Knee");
  AnimationPlayer& player = avatar.Add<AnimationPlayer>();

  // Moves the knee along x from one place to another, at an even pace.
  AnimationState& Add(const std::string& name, float from, float to, int layer = 0, ClipWrap wrap = ClipWrap::ClampForever) {
    auto clip = std::make_shared<AnimationClip>();
    clip->Wrap = wrap;
    clip->SetCurve("Hip/Knee", "localPosition.x", Curve{{{0, from, 0, to - from}, {1, to, to - from, 0}}});
    clip->Events = {{1.5f, "EndClip"}};
    player.AddClip(clip, name);
    player.State(name)->Layer = layer;
    return *player.State(name);
  }
  float Knee() const { return knee.LocalPosition().x; }
};

TEST_F(Animation, MovesOnlyWhatItsClipsKnow) {
  knee.SetLocalPosition({0, 7, 0});
  Add("walk", 2, 4);
  player.Play("walk");
  player.Play("no such clip");
  engine.Step(0.5f);
  EXPECT_EQ(knee.LocalPosition(), Vec3(3, 7));
  engine.Step(3);
  EXPECT_EQ(Knee(), 4) << "the last pose is held";
  EXPECT_TRUE(player.IsPlaying());
  player.SetEnabled(false);
  knee.ResetPlace();
  engine.Step(1);
  EXPECT_EQ(Knee(), 0);
}

TEST_F(Animation, ClipsOfALayerReplaceEachOtherAndTheHigherLayerWins) {
  AnimationState& stand = Add("stand", 0, 0);
  Add("wave", 8, 8);
  player.Play("stand");
  engine.Step(0.25f);
  player.CrossFade("wave", 1);
  engine.Step(0.25f);
  EXPECT_EQ(Knee(), 2) << "a quarter of the way";
  engine.Step(1);
  EXPECT_EQ(Knee(), 8);
  EXPECT_FALSE(stand.IsPlaying());
  EXPECT_EQ(stand.Time, 0);

  Add("arm", 5, 5, 4);
  player.Play("arm");
  engine.Step(0.1f);
  EXPECT_EQ(Knee(), 5);
  player.RemoveClip("arm");
  engine.Step(0.1f);
  EXPECT_EQ(Knee(), 8);
}

TEST_F(Animation, TurnsTakeTheShortWay) {
  const auto add = [&](const std::string& name, const Quaternion& turn) {
    auto clip = std::make_shared<AnimationClip>();
    const float parts[] = {turn.x, turn.y, turn.z, turn.w};
    for (std::size_t i = 0; i < 4; ++i) clip->SetCurve("Hip", std::string("localRotation.") + "xyzw"[i], Curve{{{0, parts[i]}}});
    player.AddClip(clip, name);
  };
  add("left", Quaternion::FromAxis({0, 1, 0}, 170));
  add("right", Quaternion::FromAxis({0, 1, 0}, -170));
  player.State("left")->Wrap = player.State("right")->Wrap = ClipWrap::ClampForever;
  player.Play("left");
  engine.Step(0.1f);
  player.CrossFade("right", 1);
  engine.Step(0.5f);
  EXPECT_NEAR(hip.LocalAngles().y, 180, 0.1);
}

TEST_F(Animation, EventsAreHeardEachTimeTheyArePassed) {
  auto& listener = avatar.Add<Listener>();
  Add("pose", 0, 1);
  player.Play("pose");
  engine.Step(1.5f);
  EXPECT_THAT(listener.heard, testing::IsEmpty());
  engine.Step(0.1f);
  engine.Step(5);
  EXPECT_THAT(listener.heard, testing::ElementsAre("EndClip of pose")) << "also past the last key";

  listener.restarts = true;
  player.State("pose")->Time = 0;
  for (int i = 0; i < 4; ++i) engine.Step(0.9f);
  EXPECT_EQ(listener.heard.size(), 3u);

  listener.heard.clear();
  listener.restarts = false;
  AnimationState& loop = Add("loop", 0, 1, 1, ClipWrap::Loop);
  loop.Clip()->Events = {{0, "Start"}, {1, "End"}};
  player.Stop();
  player.Play("loop");
  for (int i = 0; i < 9; ++i) engine.Step(0.25f);
  EXPECT_THAT(listener.heard, testing::ElementsAre("Start of loop", "Start of loop", "End of loop", "Start of loop", "End of loop"));
}

}  // namespace
