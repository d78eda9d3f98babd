#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "engine/loop/Engine.h"
#include "engine/loop/TaskPool.h"
#include "engine/ui/InputField.h"
#include "shell/MainScene.h"
#include "shell/ParticleFactories.h"
#include "shell/SoundManager.h"
#include "shell/VFXManager.h"

class Effects : public testing::Test {
 protected:
  static void SetUpTestSuite() { setenv("SDL_AUDIODRIVER", "dummy", 1); }
  Effects() {
    BuildMainScene();
    engine.Step(0);
  }
  void Run(float seconds) {
    for (; seconds > 0; seconds -= 0.1f) engine.Step(0.1f);
  }

  Engine engine;
};

TEST_F(Effects, SoundsPlayOneAtATimeUnlessForced) {
  SoundManager& sounds = *SoundManager::Instance();
  const AudioSource& source = *sounds.Get<AudioSource>();
  sounds.Play(SoundTag::Tick);
  EXPECT_FALSE(source.IsPlaying());  // the player wants none
  sounds.CanPlaySound = true;
  sounds.Play("no such sound");
  EXPECT_FALSE(source.IsPlaying());
  sounds.Play(SoundTag::Tick);       // a quarter of a second
  sounds.Play(SoundTag::Gem);        // half a second, but it isn't played
  Run(0.3f);
  EXPECT_FALSE(source.IsPlaying());
  sounds.Play(SoundTag::Tick);
  sounds.Play(SoundTag::Gem, true);
  Run(0.3f);
  EXPECT_TRUE(source.IsPlaying());
}

TEST_F(Effects, TheMusicFollowsThePlayersSetting) {
  SoundManager& sounds = *SoundManager::Instance();
  sounds.CanPlaySound = true;
  sounds.PlayBackgroundMusic();
  sounds.CanPlaySound = false;  // before it has been read
  TaskPool::Shared().Drain();
  engine.Step(0);
  EXPECT_FALSE(sounds.IsPlayingMusic());
  sounds.CanPlaySound = true;
  sounds.PlayBackgroundMusic();
  EXPECT_TRUE(sounds.IsPlayingMusic());
  sounds.CanPlaySound = false;
  sounds.PlayBackgroundMusic();
  EXPECT_FALSE(sounds.IsPlayingMusic());
}

TEST(Sound, IsSilentBeforeTheSceneHasAny) {
  const Engine engine;
  SoundManager::Instance()->CanPlaySound = true;
  SoundManager::Instance()->Play(SoundTag::Tick);
  SoundManager::Instance()->PlayBackgroundMusic();
  EXPECT_FALSE(SoundManager::Instance()->IsPlayingMusic());
  SoundManager::Instance()->CanPlaySound = false;
}

TEST_F(Effects, ParticlesComeBackWhenTheirTimeIsOver) {
  VFXManager& effects = *VFXManager::Instance();
  const Object& overlay = effects.overlayCanvas->Owner();
  int over = 0;
  effects.PlayParticleOverlay("sparkle1", {200, 300}, [&] { ++over; });
  Run(0.5f);
  effects.PlayParticleOverlay("sparkle1", {500, 300});
  ASSERT_EQ(overlay.ChildCount(), 2);
  EXPECT_EQ(overlay.Child(0).Position(), Vec3(200, 300));
  Run(1.2f);
  EXPECT_EQ(overlay.ChildCount(), 1);
  EXPECT_EQ(over, 1);
  Run(0.6f);
  EXPECT_EQ(overlay.ChildCount(), 0);
}

TEST_F(Effects, PoolsTakeTheirParticlesBack) {
  ParticleFactories& pools = engine.Scene().AddChild("pools").Add<ParticleFactories>();
  UiParticles& pattern = engine.Scene().AddChild("confetti").Add<UiParticles>();
  pools.templates = {{"confetti", 2, &pattern}, {"gap", 2, nullptr}};
  pools.CreateFactories();
  ASSERT_EQ(pools.Owner().ChildCount(), 2);
  const auto kept = pools.Get("confetti"), lent = pools.Get("confetti", 2);
  Run(1.5f);
  EXPECT_TRUE(lent->Owner().IsActive());
  Run(1);
  EXPECT_FALSE(lent->Owner().IsActive());
  pools.Return(&pattern);  // no pool's
  EXPECT_TRUE(pattern.Owner().IsActive());
  pools.Return(kept);
  EXPECT_FALSE(kept->Owner().IsActive());

  const auto first = pools.Get("confetti", 1);
  pools.ResetPools();
  Run(1.2f);  // its own return comes too late, and doesn't count twice
  const auto a = pools.Get("confetti"), b = pools.Get("confetti"), c = pools.Get("confetti");
  EXPECT_TRUE(a != b && b != c && a != c);
}

TEST_F(Effects, TrailsGoFromPlaceToPlace) {
  VFXManager& effects = *VFXManager::Instance();
  effects.PlayMovingOverlay("shineTrail1", {200, 300}, {700, 900});
  const Object& trail = effects.overlayCanvas->Owner().Child(0);
  EXPECT_EQ(trail.Position(), Vec3(200, 300));
  Run(1);
  EXPECT_EQ(trail.Position(), Vec3(700, 900));
}

TEST_F(Effects, PlayBehindWhatLiesOverTheScreen) {
  VFXManager& effects = *VFXManager::Instance();
  effects.PlayParticleScreenSpace("sparkle1", {200, 300});
  effects.PlayMovingScreenSpace("shineTrail1", {200, 300}, {700, 900});
  const Object& screen = effects.screenCanvas->Owner();
  ASSERT_EQ(screen.ChildCount(), 2);
  EXPECT_EQ(screen.Child(0).Position().Flat(), Vec2(200, 300));
  EXPECT_EQ(effects.overlayCanvas->Owner().ChildCount(), 0);
  Run(1);
  EXPECT_EQ(screen.Child(1).Position().Flat(), Vec2(700, 900));
}

TEST_F(Effects, KeysShowThemUnlessThePlayerWrites) {
  const Object& overlay = VFXManager::Instance()->overlayCanvas->Owner();
  InputField& field = engine.Scene().AddChild("name").Add<InputField>();
  engine.Input().SetFocus(&field);
  engine.Input().KeyDown(Key('v'));
  engine.Step(0);
  EXPECT_EQ(overlay.ChildCount(), 0);
  engine.Input().KeyUp(Key('v'));
  engine.Input().SetFocus(nullptr);
  engine.Input().KeyDown(Key('v'));
  engine.Input().KeyDown(Key('x'));
  engine.Step(0);
  EXPECT_EQ(overlay.ChildCount(), 2);
}
