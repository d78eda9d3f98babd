#include "engine/scene/Component.h"

#include "engine/loop/Engine.h"
#include "engine/scene/Object.h"

const std::string& Component::Name() const { return owner_->Name(); }
bool Component::IsActiveAndEnabled() const { return enabled_ && owner_ && owner_->IsActive(); }

void Component::SetEnabled(bool enabled) {
  if (std::exchange(enabled_, enabled) != enabled && owner_->IsLive()) Engine::Instance().Steps().Switch(*this);
}

Routines::Id Component::StartRoutine(Routine routine) { return Engine::Instance().Routines().Start(this, std::move(routine)); }
Routines::Id Component::StartRoutine(std::function<Routine()> make) { return Engine::Instance().Routines().Start(this, std::move(make)); }
void Component::StopRoutine(Routines::Id id) { Engine::Instance().Routines().Stop(id); }
