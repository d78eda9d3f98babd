#pragma once
#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "engine/loop/Engine.h"
#include "engine/ui/RectTransform.h"
#include "shell/MainScene.h"
#include "tests/RunUntil.h"
#include "ui/UIViewController.h"

// The game's main scene, and a player's finger on its screen.
class RunningGame : public testing::Test {
 protected:
  RunningGame() {
    UIViewController::Clear();
    BuildMainScene();
    engine.Step(0);
  }
  ~RunningGame() override { UIViewController::Clear(); }

  // In frames that are short enough for every movement.
  void Run(float seconds) {
    for (; seconds > 0; seconds -= 0.05f) engine.Step(0.05f);
  }
  bool RunUntil(const std::function<bool()>& isSo) { return ::RunUntil(engine, isSo, 0.02f); }
  // Where the widget is, whatever lies over it.
  void Tap(const Component& widget) {
    const Vec2 at = widget.Owner().UiRect().WorldRect().Center();
    engine.Input().Press(at);
    engine.Input().Release(at);
  }
  template <class View>
  View& Open(std::function<void(View&, typename View::ModelType&)> onLoaded = nullptr) {
    screens().LoadView<View>(std::move(onLoaded));
    engine.Step(0);
    return *screens().GetView<View>();
  }
  static UIViewController& screens() { return UIViewController::Instance(); }

  Engine engine;
};
