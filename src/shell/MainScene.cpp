#include "shell/MainScene.h"

#include "avatar/CharacterManager.h"
#include "core/threading/UIThreadDispatcherRunner.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Canvas.h"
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

// From back to front, by the tags under which the screen controller finds them.
void MakeLayers() {
  int order = 0;
  for (const char* tag : {"UnderlayUIRoot", "UIRoot", "AvatarUIRoot", "AvatarUIRoot2", "OverlayUIRoot", "PopupRoot", "ScreenVFXRoot"}) {
    Object& layer = Engine::Instance().Scene().AddChild(tag);
    layer.SetTag(tag);
    layer.Add<Canvas>().SortingOrder = order++;
  }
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
