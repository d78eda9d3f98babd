#include "shell/MainScene.h"

#include "avatar/CharacterManager.h"
#include "core/threading/UIThreadDispatcherRunner.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Template.h"
#include "shell/BuildManager.h"
#include "shell/FontManager.h"
#include "shell/GameManager.h"
#include "shell/NetworkManager.h"
#include "shell/ResourcesManager.h"
#include "shell/SoundManager.h"
#include "shell/SpawnPool.h"
#include "shell/TimeManager.h"
#include "ui/AtlasManager.h"

namespace {

template <class Manager>
void Make() { Engine::Instance().Scene().AddChild(std::string(NameOfType<Manager>())).template Add<Manager>(); }

// By the tag under which the screen controller finds it. No overlay: those would hide the figures.
Canvas& MakeLayer(const char* tag, int order) {
  Object& layer = Engine::Instance().Scene().AddChild(tag);
  layer.SetTag(tag);
  auto& canvas = layer.Add<Canvas>();
  canvas.RenderMode = RenderMode::ScreenSpaceCamera;
  canvas.SortingOrder = order;
  return canvas;
}

void MakeBackdrop(const char* tag, const OrthographicCameraSetup& figure) {
  Canvas& canvas = MakeLayer(tag, 0);
  canvas.WorldCamera = &figure.Camera->Owner();
  canvas.Owner().SetLayer(OrthographicCameraSetup::AvatarBackgroundLayer);
}

// Seen while no screen is open.
void MakeHouse(Canvas& canvas) {
  Object& house = canvas.Owner().AddChild("House");
  auto& picture = house.Add<Image>();
  picture.SetStyle("screen");
  picture.RaycastTarget = false;
  house.UiRect().Stretch();
}

// From back to front. The figures' cameras, whose depths are 2 to 10, lie between screens and overlays, and what stands
// behind a figure is drawn by her camera.
void MakeLayers() {
  MakeHouse(MakeLayer("UnderlayUIRoot", 0));
  MakeLayer("UIRoot", 1);
  const auto characters = CharacterManager::Instance();
  MakeBackdrop("AvatarUIRoot", *characters->OrthographicCameraSetup);
  MakeBackdrop("AvatarUIRoot2", *characters->OrthographicCameraSetup2);
  MakeLayer("OverlayUIRoot", 20);
  MakeLayer("PopupRoot", 30);
  MakeLayer("ScreenVFXRoot", 40);
}

}  // namespace

void BuildMainScene() {
  Make<UIThreadDispatcherRunner>();  // before anything posts work to the main thread
  Make<BuildManager>();
  Make<SpawnPool>();
  Make<SoundManager>();
  Make<FontManager>();
  Make<AtlasManager>();
  Make<NetworkManager>();
  Make<ResourcesManager>();
  BuildAvatarScene();
  MakeLayers();
  for (const char* manager : {"VFXManager", "UIEffectManager"}) Templates::Find(manager)->CopyTo(Engine::Instance().Scene());
  Make<GameManager>();
  Make<TimeManager>();
}
