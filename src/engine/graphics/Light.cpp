#include "engine/graphics/Light.h"

#include "engine/graphics/Figures.h"
#include "engine/loop/Engine.h"

void Light::OnEnabled() { Engine::Instance().Figures().Add(*this); }
void Light::OnDisabled() { Engine::Instance().Figures().Remove(*this); }
