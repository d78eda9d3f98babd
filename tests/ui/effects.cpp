#include "engine/ui/Canvas.h"
#include "tests/ui/RunningGame.h"
#include "ui/FadeMark.h"
#include "ui/PopupView.h"
#include "ui/UIEffectManager.h"

// Two buttons on a screen, and what was tapped of them.
class ScreenEffects : public RunningGame {
 protected:
  ScreenEffects() { Run(0.1f); }
  Button& MakeButton(const char* name, float x) {
    Object& object = screens().GetLayer(UILayer::Middle).AddChild(name);
    object.UiRect().AnchoredPosition = {x, 0};
    object.Add<Image>();
    Button& button = object.Add<Button>();
    button.Clicked.Connect(&button, [this, name] { heard.append(name).append(" "); });
    return button;
  }
  std::string TapBoth() {
    Tap(hat);
    Tap(bag);
    return std::exchange(heard, {});
  }
  // The frames around a widget, and whether they are seen.
  static std::string FramesOf(const Button& button) {
    std::string frames;
    for (const auto& child : button.Owner().Children()) frames += child->IsActive() ? "seen " : "hidden ";
    return frames;
  }

  std::string heard;
  Button &hat = MakeButton("hat", -200), &bag = MakeButton("bag", 200);
  RectTransform &hatPlace = hat.Owner().UiRect(), &bagPlace = bag.Owner().UiRect();
  UIEffectManager& effects = *UIEffectManager::Instance();
};

TEST_F(ScreenEffects, AForcedClickLetsOnlyItsTargetThrough) {
  EXPECT_EQ(TapBoth(), "hat bag ");
  for (int round = 0; round < 2; ++round) {
    effects.ForceClick(hatPlace, true);
    EXPECT_EQ(TapBoth(), "hat ");
    EXPECT_FLOAT_EQ(GroupState::Of(bag.Owner()).alpha, 0.05f);
    EXPECT_EQ(GroupState::Of(hat.Owner()).alpha, 1);
    effects.StopForceClick(hatPlace);
    EXPECT_EQ(TapBoth(), "hat bag ");
    EXPECT_EQ(GroupState::Of(bag.Owner()).alpha, 1);
  }
  effects.ForceClick(hatPlace, false);
  hat.Owner().Destroy();
  engine.Step(0);
  Tap(bag);
  EXPECT_EQ(heard, "bag ");  // the player isn't locked out
}

TEST_F(ScreenEffects, AClosingPopupDoesNotReactEvenWhereItWasForced) {
  int paid = 0;
  const PopupButtonInfo pay{"Pay", [&](auto&) { ++paid; }};
  const Ref<PopupView> popup = &Open<PopupView>([&](auto&, auto& model) { model.Init("", "", pay); });
  Run(0.4f);
  effects.ForceClick(popup->YesBtn->Owner().UiRect(), false);
  for (int i = 0; i < 3; ++i) {
    Tap(*popup->YesBtn);
    engine.Step(0.05f);
  }
  EXPECT_EQ(paid, 1);
}

TEST_F(ScreenEffects, OneHighlightShowsAtATime) {
  effects.Highlight(hatPlace, true);
  effects.Highlight(hatPlace, true);
  EXPECT_EQ(FramesOf(hat), "hidden ");  // until the layout has settled
  Run(0.2f);
  EXPECT_EQ(FramesOf(hat), "seen ");
  effects.Highlight(bagPlace, false);
  Run(0.2f);
  EXPECT_EQ(FramesOf(hat) + FramesOf(bag), "hidden seen ");
  effects.DisableHighlight(bagPlace);
  EXPECT_EQ(FramesOf(hat) + FramesOf(bag), "seen ");
  EXPECT_TRUE(effects.IsHightlightTarget(hat));
  effects.DisableHighlight();
  EXPECT_EQ(FramesOf(hat), "");
  EXPECT_FALSE(effects.IsHightlightTarget(hat));
}

TEST_F(ScreenEffects, AMaskTakesAllTapsInPlaceOfItsTarget) {
  const auto note = [&](const char* what) { return [this, what] { heard.append(what).append(" "); }; };
  effects.Highlight(hatPlace, true, {.withMask = true, .highlightCallback = note("step"), .bgCallback = note("hint")});
  Run(0.2f);
  Tap(bag);
  EXPECT_EQ(TapBoth(), "hint step bag ");  // after the step nothing is caught any more
  effects.DisableHighlight(hatPlace);
  EXPECT_EQ(screens().GetLayer(UILayer::Overlay).ChildCount(), 0);
}

TEST_F(ScreenEffects, AMaskForDraggingLeavesTheInputToItsTarget) {
  effects.Highlight(hatPlace, true, {.withMask = true, .forDrag = true});
  Run(0.2f);
  EXPECT_EQ(TapBoth(), "hat ");
  effects.DisableHighlight();
  EXPECT_EQ(TapBoth(), "hat ");
  effects.DisableHighlight(hatPlace);
  EXPECT_EQ(TapBoth(), "hat bag ");
}

TEST_F(ScreenEffects, AMaskStaysOverItsTargetAndGoesWithIt) {
  effects.Highlight(hatPlace, true, {.withMask = true, .highlightCallback = [&] { heard += "step "; }});
  Run(0.2f);
  hatPlace.AnchoredPosition.y = 800;  // its screen was still opening
  engine.Step(0);
  Tap(hat);
  EXPECT_EQ(std::exchange(heard, {}), "step ");
  hat.Owner().Destroy();
  engine.Step(0);
  Tap(bag);
  EXPECT_EQ(heard, "bag ");
}

TEST_F(ScreenEffects, ASecondMaskEndsWhatTheFirstHadLocked) {
  effects.Highlight(hatPlace, true, {.withMask = true, .forDrag = true});
  effects.Highlight(bagPlace, true, {.withMask = true, .highlightCallback = [&] { heard += "step "; }});
  Run(0.2f);
  Tap(bag);
  EXPECT_EQ(heard, "step ");
}

// Covered, out of the screen, or switched off: nobody can do what the lesson asks for.
TEST_F(ScreenEffects, ALessonThatCantBeFollowedGoes) {
  const std::function<void()> losses[] = {[&] { hat.Owner().SetActive(false); }, [&] { hatPlace.AnchoredPosition.x = 3000; },
                                          [&] { screens().GetLayer(UILayer::Overlay).AddChild("panel").Add<Image>().Rect().Stretch(); }};
  for (const bool forDrag : {false, true})
    for (const auto& lose : losses) {
      effects.Highlight(hatPlace, true, {.withMask = true, .forDrag = forDrag});
      Run(2);
      Tap(bag);
      EXPECT_EQ(heard, "") << "it can be followed";
      lose();
      Run(2);
      if (const auto panel = screens().GetLayer(UILayer::Overlay).FindChild("panel")) panel->Destroy();
      Tap(bag);
      EXPECT_EQ(std::exchange(heard, {}), "bag ");
      hat.Owner().SetActive(true);
      hatPlace.AnchoredPosition.x = -200;
      Run(0.1f);
    }
}

TEST_F(ScreenEffects, APopupReactsDuringALesson) {
  int closed = 0;
  effects.Highlight(hatPlace, true, {.withMask = true, .forDrag = true});
  const PopupButtonInfo close{"Close", [&](auto&) { ++closed; }};
  const Ref<PopupView> popup = &Open<PopupView>([&](auto&, auto& model) { model.Init("", "", close); });
  Run(2);
  Tap(*popup->YesBtn);
  EXPECT_EQ(closed, 1);
  Run(1);
  EXPECT_EQ(TapBoth(), "hat ") << "the lesson goes on";
}

TEST_F(ScreenEffects, ATransitionOpensAgainWhateverHappensBehindIt) {
  effects.UITransition->Duration = 0.2f;
  effects.Transition(true, false, [&] { throw std::runtime_error("no screen"); }, true);
  Run(0.2f);
  EXPECT_EQ(effects.UITransition->Covered(), 1);
  EXPECT_EQ(TapBoth(), "");
  Run(0.8f);
  EXPECT_EQ(effects.UITransition->Covered(), 0);
  effects.Transition(false, false, [&] { heard += "changed "; }, false);
  Run(1);
  EXPECT_EQ(heard, "changed ");
  EXPECT_EQ(effects.UITransition->Covered(), 1);
  effects.HideUITransition();
  Run(0.3f);
  EXPECT_EQ(effects.UITransition->Covered(), 0);
  effects.Transition(false, false, [] {}, false);
  Run(6);
  EXPECT_EQ(effects.UITransition->Covered(), 0) << "Whoever was to open it has gone.";
}

TEST_F(ScreenEffects, RewardsArriveOneByOneOrAllAtOnce) {
  const struct { int amount; float before, after; } cases[] = {{12, 1.9f, 0.4f}, {1000, 0.8f, 0.3f}};
  for (const auto& [amount, before, after] : cases) {
    bool arrived = false;
    effects.FlyToward({RewardType::Coin, amount}, hatPlace, bagPlace, [&] { arrived = true; });
    hat.Owner().SetActive(false);  // its screen closes
    Run(before);
    EXPECT_FALSE(arrived) << amount;
    Run(after);
    EXPECT_TRUE(arrived) << amount;
    EXPECT_EQ(screens().GetLayer(UILayer::ScreenVFX).ChildCount(), 0);
  }
}

TEST_F(ScreenEffects, AButtonThatHasFadedOutCantBeTapped) {
  effects.PlayFadeOut(hat.Owner());
  Run(0.4f);
  EXPECT_EQ(TapBoth(), "bag ");
  effects.PlayFadeIn(hat.Owner());
  Run(0.4f);
  EXPECT_EQ(TapBoth(), "hat bag ");
}

TEST_F(ScreenEffects, TheMarkOfATabGoesSoftlyAndItsPageAtOnce) {
  Toggle& tab = hat.Owner().AddChild("tab").Add<Toggle>();
  Object& mark = tab.Owner().AddChild("mark");
  tab.ShownWhenOn = {&mark, &bag.Owner()};
  tab.Changed.Connect(&tab, [&](bool) { FadeMark(tab); });
  const auto shown = [&] { return mark.ActiveSelf() ? GroupState::Of(mark).alpha : 0; };
  tab.SetOn(true);
  Run(0.4f);
  EXPECT_EQ(shown(), 1);
  tab.SetOn(false);
  Run(0.1f);
  EXPECT_FALSE(bag.Owner().ActiveSelf());
  EXPECT_TRUE(shown() > 0 && shown() < 1) << shown();
  Run(0.4f);
  EXPECT_EQ(shown(), 0);
}
