#include "engine/loop/Engine.h"

#include "base/Log.h"
#include "base/Require.h"
#include "engine/graphics/Figures.h"
#include "engine/input/Input.h"
#include "engine/loop/MainThread.h"
#include "engine/scene/Graveyard.h"
#include "engine/ui/Ui.h"

namespace {

Engine* running = nullptr;

Object* FindActive(const Object& object, std::string_view tag) {
  for (const auto& child : object.Children()) {
    if (!child->IsActive()) continue;
    if (child->Tag() == tag) return child.get();
    if (Object* found = FindActive(*child, tag)) return found;
  }
  return nullptr;
}

}  // namespace

Engine::Engine()
    : input_(std::make_unique<::Input>(*this)), ui_(std::make_unique<::Ui>(*this)), figures_(std::make_unique<::Figures>()),
      scene_(std::make_unique<Object>("Scene")) {
  Require(!running, "there is one engine at a time");
  running = this;
  MainThread::Claim();
  scene_->BecomeLive(true);
  scene_->RefreshActive();
}

Engine::~Engine() {
  isLoading_ = true;
  scene_->Die();
  tweens_.Clear();
  Free();
  scene_.reset();
  MainThread::DropPosted();
  running = nullptr;
}

Engine& Engine::Instance() {
  Require(running, "the engine runs");
  return *running;
}

void Engine::Step(float seconds) {
  ++Time.frame;
  Time.unscaledDelta = seconds;
  Time.delta = seconds * Time.scale;
  Time.real += seconds;
  Time.game += Time.delta;

  InputPhase.Emit();
  MainThread::RunPosted();
  steps_.RunStarts();
  steps_.RunFrame();
  routines_.StepFrame(Time.delta);
  tweens_.Step(Time.delta, Time.unscaledDelta);
  AnimationPhase.Emit();
  steps_.RunLateFrame();
  DestroyDoomed();
  steps_.RunStarts();
  LayoutPhase.Emit();
  DrawingPhase.Emit();
  routines_.StepEndOfFrame();
  if (nextScene_) SwitchScene();
  Free();
}

void Engine::DestroyDoomed() {
  for (const auto& object : std::exchange(doomed_, {}))
    if (object) object->Destroy();
}

void Engine::SwitchScene() {
  const auto build = std::exchange(nextScene_, nullptr);
  isLoading_ = true;
  std::vector<Ref<Object>> old;
  for (const auto& child : scene_->Children())
    if (!child->SurvivesLoads) old.push_back(Ref<Object>(child.get()));
  for (const auto& object : old)
    if (object) object->Destroy();
  Free();
  isLoading_ = false;
  Safely("a new scene", build);
}

void Engine::Free() {
  routines_.Forget();
  tweens_.Forget();
  steps_.Forget();
  Graveyard::FreeAll();
}

Object* Engine::FindByTag(std::string_view tag) const { return FindActive(*scene_, tag); }

void Engine::Pause(bool paused) {
  for (const auto& component : scene_->GetAllInChildren<Component>(false))
    if (component && component->IsEnabled()) Safely("a pause step", [&] { component->OnPaused(paused); });
}

void Engine::Quit() {
  if (std::exchange(isQuitting_, true)) return;
  for (const auto& component : scene_->GetAllInChildren<Component>(false))
    if (component) Safely("a quit step", [&] { component->OnQuit(); });
}
