#pragma once
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/Canvas.h"
#include "engine/ui/UiParticles.h"
#include "shell/SceneManager.h"
#include "ui/GenericFactory.h"
#include "ui/animations/Vector3Animation.h"

// Plays sparkles and trails over all screens. Which ones there are, its layout says.
class VFXManager : public SceneManager<VFXManager> {
 public:
  struct VFXItemParticle {
    std::string id;
    float returnDelay = 3;  // seconds until it is over
    Ref<UiParticles> particle;
    struct Fields : FieldList<&VFXItemParticle::id, &VFXItemParticle::returnDelay, &VFXItemParticle::particle> {};
  };
  struct VFXItemMoving {
    std::string id;
    float returnDelay = 3;
    Ref<AnchorPositionAnimation> moveAnimation;
    struct Fields : FieldList<&VFXItemMoving::id, &VFXItemMoving::returnDelay, &VFXItemMoving::moveAnimation> {};
  };

  Ref<Canvas> overlayCanvas, screenCanvas;
  std::vector<VFXItemParticle> particles;
  std::vector<VFXItemMoving> movingParticles;
  int initialSpawn = 1;  // copies of each that are made ahead
  Ref<Object> factoryContent;
  struct Fields : FieldList<&VFXManager::overlayCanvas, &VFXManager::screenCanvas, &VFXManager::particles, &VFXManager::movingParticles,
                            &VFXManager::initialSpawn, &VFXManager::factoryContent> {};

  // Places are in the world, which for these canvases is the screen's pixels. The id must be one of the layout's.
  using OnFinish = std::function<void()>;
  void PlayParticleOverlay(std::string_view id, Vec3 position, OnFinish finishCallback = nullptr);
  void PlayParticleScreenSpace(std::string_view id, Vec3 position, OnFinish finishCallback = nullptr);
  void PlayMovingOverlay(std::string_view id, Vec3 startPosition, Vec3 endPosition, OnFinish finishCallback = nullptr);
  void PlayMovingScreenSpace(std::string_view id, Vec3 startPosition, Vec3 endPosition, OnFinish finishCallback = nullptr);

  void OnStart() override;
  void OnFrame() override;

 private:
  template <class T>
  struct Effect {
    float returnDelay;
    GenericFactory<T> factory;
  };
  template <class T> using Effects = std::map<std::string, Effect<T>, std::less<>>;

  template <class T> Ref<T> Take(Effects<T>& effects, std::string_view id, Canvas& canvas, OnFinish finishCallback);
  void PlayParticle(std::string_view id, Canvas& canvas, Vec3 position, OnFinish finishCallback);
  void PlayMoving(std::string_view id, Canvas& canvas, Vec3 start, Vec3 end, OnFinish finishCallback);
  Canvas& ScreenCanvas();

  Effects<UiParticles> particlesDict_;
  Effects<AnchorPositionAnimation> movingParticlesDict_;
};
