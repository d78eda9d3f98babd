#include "avatar/CharacterManager.h"
#include "engine/ui/RawImage.h"
#include "support/StageView.h"

namespace {

OrthographicCameraSetup& Rig() { return *CharacterManager::Instance()->OrthographicCameraSetup; }

}  // namespace

static const StageAction next("Camera: next screen", [](StageView& stage) {
  static std::size_t taps = 0;
  constexpr auto& screens = EnumValues<ScreenSetup>::Entries;
  const auto& [setup, name] = screens[taps++ % screens.size()];
  Rig().ChangeTo(setup);
  stage.Say(std::string(name));
});

static const StageAction capture("Camera: two photos", [](StageView& stage) {
  constexpr int Width = 360, Height = 780;
  Object& place = *stage.Front;
  const auto show = Weakly(&stage, [&place](const Picture& white, const Picture& black) {
    float left = 0;
    for (const auto& photo : {white, black}) {
      auto& image = place.AddChild("Photo").Add<RawImage>();
      image.SetTexture(Texture::Of(photo));
      auto& rect = image.Owner().UiRect();
      rect.AnchorMin = {left, 0}, rect.AnchorMax = {left += 0.5f, 1};
      rect.SizeDelta = {};
    }
  });
  Rig().TakeSnapShotWith2Textures(Width, Height, show);
});
