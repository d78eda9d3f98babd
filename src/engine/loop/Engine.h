#pragma once
#include <cstdint>
#include <functional>
#include <string_view>

#include "base/Signal.h"
#include "engine/loop/Routine.h"
#include "engine/loop/Tween.h"
#include "engine/scene/Object.h"
#include "engine/scene/Steps.h"

class Figures;
class Input;
class Ui;

// What clocks say in a frame. Game time can be slowed or stopped; real time counts everything since the start.
struct FrameTime {
  std::int32_t frame = 0;
  float delta = 0, unscaledDelta = 0;
  float scale = 1;
  double game = 0, real = 0;
};

// Owns the running scene and runs its frames. There is one at a time; tests make their own.
class Engine {
 public:
  Engine();
  ~Engine();
  Engine(const Engine&) = delete;
  static Engine& Instance();  // throws when there is none

  // Exactly one frame: input, posted work, starts, frame steps, routines, tweens, animation, late steps, deferred
  // destruction, starts again, layout, drawing, end of frame, freeing.
  void Step(float seconds);

  FrameTime Time;
  Signal<> InputPhase, AnimationPhase, LayoutPhase, DrawingPhase;

  // The running scene: the parent of all that has no other.
  Object& Scene() { return *scene_; }
  // At the end of this frame: destroys all objects that don't survive loads, then lets the new scene be built.
  void LoadScene(std::function<void()> build) { nextScene_ = std::move(build); }
  bool IsLoadingScene() const { return isLoading_; }  // also while the old objects are torn down

  Object* FindByTag(std::string_view tag) const;  // an active one
  template <class T> Ref<T> Find() const { return scene_->GetInChildren<T>(false); }

  ::Steps& Steps() { return steps_; }
  ::Routines& Routines() { return routines_; }
  ::Tweens& Tweens() { return tweens_; }
  ::Input& Input() { return *input_; }
  ::Ui& Ui() { return *ui_; }
  ::Figures& Figures() { return *figures_; }
  void DestroyLater(Object& object) { doomed_.push_back(&object); }

  void Pause(bool paused);  // tells all components
  void Quit();              // tells all components; IsQuitting() ends the program's loop
  bool IsQuitting() const { return isQuitting_; }

 private:
  void DestroyDoomed();
  void SwitchScene();
  void Free();

  ::Steps steps_;
  ::Routines routines_;
  ::Tweens tweens_;
  std::unique_ptr<::Input> input_;
  std::unique_ptr<::Ui> ui_;
  std::unique_ptr<::Figures> figures_;
  std::unique_ptr<Object> scene_;
  std::vector<Ref<Object>> doomed_;
  std::function<void()> nextScene_;
  bool isLoading_ = false, isQuitting_ = false;
};
