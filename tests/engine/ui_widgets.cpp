#include <filesystem>
#include <fstream>

#include "base/Format.h"
#include "engine/data/Texture.h"
#include "engine/graphics/Painter.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Mask.h"
#include "engine/ui/ParticleAttractor.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/TransitionEffect.h"
#include "engine/ui/Ui.h"
#include "engine/ui/VideoPlayer.h"
#include "tests/TemporaryFolder.h"
#include "tests/engine/ui_fixture.h"

namespace {

class WidgetTest : public UiTest {
 protected:
  Toggle& MakeTab(std::string name, float x, ToggleGroup* group) {
    Toggle& tab = MakeBox(name, {x, 0, 100, 100}).Owner().Add<Toggle>();
    tab.SetGroup(group);
    tab.Changed.Connect(&tab, [this, name](bool on) { heard += name + (on ? "+ " : "- "); });
    return tab;
  }
  void Steps(int count, float seconds) {
    for (int i = 0; i < count; ++i) engine.Step(seconds);
  }
  std::string Taken() { return std::exchange(heard, {}); }
  std::string heard;
};

}  // namespace

TEST_F(WidgetTest, TogglesTellOnlyRealChanges) {
  Toggle& toggle = MakeTab("a", 0, nullptr);
  Object& tick = canvas.AddChild("tick");
  toggle.ShownWhenOn = {&tick};
  toggle.SetOn(true);
  toggle.SetOn(true);
  EXPECT_TRUE(tick.IsActive());
  toggle.SetOnSilently(false);
  EXPECT_FALSE(tick.IsActive());
  toggle.RaiseChanged();
  toggle.Interactable = false;
  Tap(toggle);
  EXPECT_EQ(Taken(), "a+ a- ");
}

TEST_F(WidgetTest, InAGroupTheOthersGoOffBeforeTheTappedOneIsHeard) {
  ToggleGroup& group = canvas.Add<ToggleGroup>();
  Toggle& a = MakeTab("a", 0, &group);
  Toggle& b = MakeTab("b", 200, &group);
  Tap(a);
  Tap(b);
  Tap(b);  // one is always on
  EXPECT_EQ(Taken(), "a+ a- b+ ");
  EXPECT_EQ(group.ActiveToggle().Get(), &b);
  canvas.SetActive(false);
  a.SetOn(true);  // on a hidden screen, too
  canvas.SetActive(true);
  EXPECT_FALSE(b.IsOn());
  Tap(b);
  group.AllowSwitchOff = true;
  Tap(b);
  EXPECT_FALSE(group.ActiveToggle());
}

TEST_F(WidgetTest, ASliderKeepsItsValueBetweenItsEnds) {
  Slider& slider = Make<Slider>("slider", {100, 0, 200, 50});
  slider.Changed.Connect(&slider, [&](float value) { heard += Format("{0} ", value); });
  slider.SetMaxValue(10);
  slider.SetValue(30);
  slider.WholeNumbers = true;
  Object& touch = MakeBox("touch", {0, 0, 200, 50}, &slider.Owner()).Owner();
  Drag(*touch.Get<Image>(), {-58, 0}, 1);
  EXPECT_EQ(Taken(), "10 5 2 ");
  slider.Interactable = false;
  Drag(*touch.Get<Image>(), {50, 0}, 1);
  EXPECT_EQ(slider.Value(), 2);
}

TEST_F(WidgetTest, AFieldTakesWhatItsKindAllowsAndShortcutsAreSilentMeanwhile) {
  InputField& name = MakeBox("name", {0, 0, 300, 80}).Owner().Add<InputField>();
  InputField& age = MakeBox("age", {0, 100, 300, 80}).Owner().Add<InputField>();
  age.ContentKind = InputField::Kind::Number;
  age.CharacterLimit = 2;
  name.Submitted.Connect(&name, [&](const std::string& text) { heard += text; });
  Input& input = engine.Input();

  Tap(name);
  input.Type("Zoé");
  input.KeyDown(Key::Backspace);
  input.KeyDown(Key::Left);
  input.Type("ё");
  EXPECT_EQ(name.Value(), "Zёo");
  input.KeyDown(Key('v'));
  EXPECT_FALSE(input.WentDown(Key('v')));
  input.KeyDown(Key::Tab);
  EXPECT_EQ(Taken(), "Zёo");
  EXPECT_TRUE(age.HasFocus());
  input.Type("a1b23");
  EXPECT_EQ(age.Value(), "12");
  input.KeyDown(Key::Enter);
  EXPECT_FALSE(input.IsWriting());
  EXPECT_TRUE(input.WentDown(Key('v')));
  engine.Step(0.1f);
  EXPECT_FALSE(input.WentDown(Key('v')));
}

TEST_F(WidgetTest, TheCaretStandsBehindTheLastLetter) {
  InputField& name = MakeBox("name", {0, 0, 300, 80}).Owner().Add<InputField>();
  name.Furnish();
  Tap(name);
  engine.Input().Type("Zo");
  Painter painter;
  engine.Ui().Draw(painter);
  const DrawCommand& caret = painter.Commands().back();
  const Rect bar = std::get<DrawnBox>(caret.what).rect;
  EXPECT_NEAR(caret.placement.Point(bar.Center()).x, name.Text->Rect().WorldRect().x + name.Text->Layout()->CaretAt(2).x, 0.01f);
}

TEST_F(WidgetTest, AParagraphBeginsAtTheTopAndStaysWithinItsField) {
  InputField& made = MakeBox("letter", {0, 0, 600, 300}).Owner().Add<InputField>();
  made.Furnish();
  made.IsMultiline = true;
  InputField& letter = *made.Owner().CopyTo(canvas).Get<InputField>();
  const float height = letter.Text->Rect().Height();
  letter.SetValue("Dear House");
  EXPECT_GT(letter.Text->Layout()->CaretAt(0).y, height / 2);
  std::string words;
  for (int line = 0; line < 12; ++line) words += "My shoes are gone, and so is my hat.\n";
  letter.SetValue(words);
  EXPECT_LE(letter.Text->Layout()->Size().y, height);
}

TEST_F(WidgetTest, AScrollViewRunsOnAndSpringsBack) {
  ScrollView& view = Make<ScrollView>("view", {0, 0, 500, 500});
  view.Furnish();
  int movements = 0;
  view.ValueChanged.Connect(&view, [&](Vec2) { ++movements; });
  EXPECT_EQ(view.NormalizedPosition(), (Vec2{1, 1}));  // it fits
  view.Content->SizeDelta.y = 2500;
  view.SetVerticalNormalizedPosition(0.5f);
  EXPECT_EQ(view.Offset().y, 1000);
  view.Content->AnchoredPosition.y = 200;  // moved by code past the widget
  engine.Step(0.02f);
  EXPECT_EQ(movements, 2);

  Input& input = engine.Input();
  input.Press({250, 100});
  for (int i = 1; i <= 5; ++i) {
    input.Move({250, 100 + float(i) * 30});
    engine.Step(0.02f);
  }
  input.Release({250, 250});
  EXPECT_NEAR(view.Offset().y, 350, 0.01);
  EXPECT_GT(view.Velocity.y, 300);
  Steps(200, 0.02f);
  EXPECT_GT(view.Offset().y, 450);
  EXPECT_EQ(view.Velocity, Vec2());
  const int before = movements;
  engine.Step(0.02f);
  EXPECT_EQ(movements, before);

  view.SetOffset({0, 0});
  Drag(view, {0, -300});
  EXPECT_LT(view.Offset().y, 0);
  EXPECT_GT(view.Offset().y, -300);  // it gives way less and less
  Steps(60, 0.02f);
  EXPECT_EQ(view.Offset().y, 0);
}

TEST_F(WidgetTest, ParticlesArriveOneByOneThoughNothingIsDrawn) {
  UiParticles& coins = Make<UiParticles>("coins", {0, 0, 100, 100});
  coins.Bursts = {{0, 1, 12, 0.1f}};
  ParticleAttractor& purse = Make<ParticleAttractor>("purse", {500, 500, 10, 10}, &coins.Owner());
  int arrived = 0;
  purse.Attracted.Connect(&purse, [&] {
    if (++arrived == 12) coins.Owner().Destroy();
  });
  coins.Play();
  Steps(15, 0.1f);
  EXPECT_GT(arrived, 0);
  EXPECT_LT(arrived, 12);
  Steps(15, 0.1f);
  EXPECT_EQ(arrived, 12);
}

TEST_F(WidgetTest, AnAnimatorPlaysStatesByName) {
  Object& object = MakeBox("x", {0, 0, 10, 10}).Owner();
  const auto show = [](Object& target, float part) { target.SetLocalScale({part, part, 1}); };
  auto fades = std::make_shared<AnimatorController>();
  fades->States = {{"Open", 1, false, show}, {"Spin", 1, true, show}};
  Animator& animator = object.Add<Animator>();
  animator.Controller = fades;
  engine.Step(0.1f);
  animator.Play("Open");
  animator.Speed = 0;
  Steps(3, 0.1f);
  EXPECT_EQ(object.LocalScale().x, 0);  // frozen on its first frame
  animator.Speed = 2;
  Steps(7, 0.1f);
  EXPECT_EQ(object.LocalScale().x, 1);
  EXPECT_FALSE(animator.IsPlaying("Open"));
  animator.Play("nothing");
  animator.SetTrigger("Spin");
  Steps(7, 0.1f);
  EXPECT_NEAR(object.LocalScale().x, 0.4, 0.001);
}

TEST_F(WidgetTest, AFilmIsAFileOfJpegs) {
  const TemporaryFolder folder;
  const auto file = folder / "film.m4v";
  std::ofstream out(file, std::ios::binary);
  for (int width : {2, 4, 6}) {
    const Bytes frame = EncodeJpeg(Picture(width, 2));
    out.write(reinterpret_cast<const char*>(frame.data()), std::streamsize(frame.size()));
  }
  out.close();
  VideoPlayer& player = Make<VideoPlayer>("player", {0, 0, 360, 540});
  player.FramesPerSecond = 10;
  player.Loop = false;
  player.Ended.Connect(&player, [&] { heard += "ended "; });
  player.Failed.Connect(&player, [&](const std::string&) { heard += "failed "; });
  engine.Step(0.01f);
  ASSERT_TRUE(player.Play(file));
  EXPECT_EQ(player.Target()->Width(), 2);
  Steps(1, 0.15f);
  EXPECT_EQ(player.Target()->Width(), 4);
  Steps(2, 0.1f);
  EXPECT_EQ(Taken(), "ended ");
  std::filesystem::remove(file);
  EXPECT_FALSE(player.Play(file));
  EXPECT_EQ(Taken(), "failed ");
  EXPECT_FALSE(player.Target());
}

// Its widget may get its size only after the picture has come.
TEST_F(WidgetTest, APhotoFillsItsWidgetInItsOwnShape) {
  RawImage& photo = Make<RawImage>("photo", {0, 0, 100, 100});
  photo.Texture = Texture::Create(10, 20);
  photo.CutAbove = 0;
  const struct { Vec2 size; Rect part; } cases[] = {
      {{100, 100}, {0, 0.5f, 1, 0.5f}}, {{100, 200}, {0, 0, 1, 1}}, {{50, 200}, {0.25f, 0, 0.5f, 1}}};
  for (const auto& [size, part] : cases) {
    photo.Rect().SetSize(size);
    Painter painter;
    photo.Draw(painter);
    EXPECT_EQ(std::get<DrawnPicture>(painter.Commands()[0].what).part, part);
  }
}

TEST_F(WidgetTest, ATransitionCatchesThePointerWhileItIsSeen) {
  Button& below = MakeBox("below", {0, 0, 100, 100}).Owner().Add<Button>();
  TransitionEffect& curtain = Make<TransitionEffect>("curtain", {0, 0, 1080, 2340});
  EXPECT_TRUE(Tap(below));
  curtain.Show();
  Steps(5, 0.1f);
  EXPECT_EQ(curtain.Covered(), 1);
  EXPECT_FALSE(Tap(below));
  curtain.Hide();
  Steps(5, 0.1f);
  EXPECT_TRUE(Tap(below));
}

TEST_F(WidgetTest, DrawingFollowsTheTreeItsGroupsAndItsMasks) {
  MakeBox("back", {10, 20, 100, 100});
  Object& panel = Make<CanvasGroup>("panel", {100, 100, 50, 50}).Owner();
  panel.Get<CanvasGroup>()->Alpha = 0.5f;
  panel.Add<Mask>();
  MakeBox("inside", {5, 5, 10, 10}, &panel).Color = {1, 0, 0, 1};
  MakeBox("bright", {5, 5, 10, 10}, &panel).Owner().Add<CanvasGroup>().IgnoreParentGroups = true;
  MakeBox("hidden", {0, 0, 10, 10}).Owner().SetActive(false);
  MakeBox("off", {0, 0, 10, 10}).SetEnabled(false);

  Painter painter;
  engine.Ui().Draw(painter);
  const auto commands = painter.Commands();
  ASSERT_EQ(commands.size(), 3u);
  EXPECT_EQ(commands[0].placement.origin, (Vec2{10, 20}));
  EXPECT_EQ(commands[0].clip, -1);
  EXPECT_EQ(commands[1].placement.origin, (Vec2{105, 105}));
  EXPECT_EQ(commands[1].opacity, 0.5f);
  EXPECT_EQ(commands[1].clip, 0);
  EXPECT_EQ(std::get<DrawnBox>(commands[1].what).style.paint.from, (Color{1, 0, 0, 1}));
  EXPECT_EQ(commands[2].opacity, 1);
}
