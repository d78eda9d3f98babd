#include "shell/VFXManager.h"

#include "base/Require.h"
#include "engine/input/Input.h"
#include "engine/ui/LayoutType.h"
#include "engine/ui/Screen.h"
#include "shell/GameManager.h"

static const Registered<VFXManager> registered;

void VFXManager::OnStart() {
  const auto add = [this](auto& effects, const auto& item, const auto& pattern) {
    effects.insert({item.id, {item.returnDelay, {pattern, *factoryContent, initialSpawn}}});
  };
  for (const auto& item : particles) add(particlesDict_, item, item.particle);
  for (const auto& item : movingParticles) add(movingParticlesDict_, item, item.moveAnimation);
  screenCanvas->RenderMode = RenderMode::ScreenSpaceCamera;
  for (const auto& canvas : {overlayCanvas, screenCanvas}) {
    canvas->ReferenceSize = Screen::Size();
    canvas->Fit();
  }
  BecomeInstance();
}

// To look at the effects.
void VFXManager::OnFrame() {
  const Input& input = Engine::Instance().Input();
  const Vec3 middle = overlayCanvas->Owner().Position();
  if (input.WentDown(Key('v'))) PlayParticleOverlay("sparkle1", middle);
  if (input.WentDown(Key('x'))) PlayMovingOverlay("shineTrail1", middle, middle - Vec3(100, 0));
}

void VFXManager::PlayParticleOverlay(std::string_view id, Vec3 position, OnFinish finishCallback) {
  PlayParticle(id, *overlayCanvas, position, std::move(finishCallback));
}

void VFXManager::PlayParticleScreenSpace(std::string_view id, Vec3 position, OnFinish finishCallback) {
  PlayParticle(id, ScreenCanvas(), position, std::move(finishCallback));
}

void VFXManager::PlayMovingOverlay(std::string_view id, Vec3 startPosition, Vec3 endPosition, OnFinish finishCallback) {
  PlayMoving(id, *overlayCanvas, startPosition, endPosition, std::move(finishCallback));
}

void VFXManager::PlayMovingScreenSpace(std::string_view id, Vec3 startPosition, Vec3 endPosition, OnFinish finishCallback) {
  PlayMoving(id, ScreenCanvas(), startPosition, endPosition, std::move(finishCallback));
}

Canvas& VFXManager::ScreenCanvas() {
  if (!screenCanvas->WorldCamera) screenCanvas->WorldCamera = Engine::Instance().FindByTag("MainCamera");
  return *screenCanvas;
}

void VFXManager::PlayParticle(std::string_view id, Canvas& canvas, Vec3 position, OnFinish finishCallback) {
  const auto effect = Take(particlesDict_, id, canvas, std::move(finishCallback));
  effect->Owner().SetPosition(position);
  effect->Play();
}

void VFXManager::PlayMoving(std::string_view id, Canvas& canvas, Vec3 start, Vec3 end, OnFinish finishCallback) {
  const auto effect = Take(movingParticlesDict_, id, canvas, std::move(finishCallback));
  effect->Owner().SetLocalPosition({});
  const float depth = effect->Owner().Position().z;
  effect->properties.startValue = {start.x, start.y, depth};
  effect->properties.endValue = {end.x, end.y, depth};
  effect->Play();
}

// One that goes back by itself when its time is over.
template <class T>
Ref<T> VFXManager::Take(Effects<T>& effects, std::string_view id, Canvas& canvas, OnFinish finishCallback) {
  const auto found = effects.find(id);
  Require(found != effects.end(), "the layout has such an effect");
  Effect<T>& effect = found->second;
  const Ref<T> instance = effect.factory.Get();
  instance->Owner().SetParent(&canvas.Owner());
  instance->Owner().SetLocalScale({1, 1, 1});
  const auto giveBack = Weakly(this, [this, &effect, instance, finish = std::move(finishCallback)] {
    if (finish) finish();
    effect.factory.Return(instance);
    instance->Owner().SetParent(factoryContent.Get());
  });
  if (const auto game = GameManager::Instance()) game->Delay(effect.returnDelay, giveBack);
  return instance;
}
