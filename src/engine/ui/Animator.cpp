#include "engine/ui/Animator.h"

#include <algorithm>
#include <cmath>

#include "engine/loop/Engine.h"

const AnimatorController::State* AnimatorController::Find(std::string_view name) const {
  for (const State& state : States) if (state.Name == name) return &state;
  return nullptr;
}

void Animator::Play(std::string_view name) {
  const auto* state = Controller ? Controller->Find(name) : nullptr;
  if (!state) return;
  state_ = name;
  time_ = 0;
  playing_ = true;
  state->Show(Owner(), 0);
}

bool Animator::IsPlaying(std::string_view state) const { return playing_ && state_ == state; }

void Animator::OnFrame() {
  const auto* state = playing_ && Controller ? Controller->Find(state_) : nullptr;
  if (!state || Speed == 0) return;
  time_ += Engine::Instance().Time.delta * Speed;
  const float part = state->Seconds > 0 ? time_ / state->Seconds : 1;
  if (part >= 1 && !state->Loop) playing_ = false;
  state->Show(Owner(), state->Loop ? part - std::floor(part) : std::clamp(part, 0.f, 1.f));
}
