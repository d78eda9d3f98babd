#include "avatar/CharacterManager.h"
#include "engine/graphics/Outlines.h"
#include "engine/ui/Template.h"
#include "support/SettingElementView.h"
#include "support/StageView.h"

namespace {

std::shared_ptr<SettingElementViewModel> CreatePostProcessElement() {
  const auto row = std::make_shared<SettingElementViewModel>();
  row->Title = "Anti-Aliasing", row->ShowToggle = true;
  row->SetIsOn(Outlines::AreSmooth);
  row->OnClicked = [](SettingElementViewModel& toggle) {
    toggle.SetIsOn(!toggle.IsOn());
    Outlines::AreSmooth = toggle.IsOn();
    CharacterManager::Instance()->OrthographicCameraSetup->Camera->Size *= toggle.IsOn() ? 1.001f : 1 / 1.001f;  // all of her is drawn anew
  };
  return row;
}

}  // namespace

static const StageAction action("Smooth outlines", [](StageView& stage) {
  static std::shared_ptr<SettingElementViewModel> row;  // belongs to no screen of the game
  row = CreatePostProcessElement();
  Object& shown = stage.Show("SettingElementView");
  shown.Add<Image>().SetStyle("card");
  shown.Get<SettingElementView>()->SetItemData(row.get(), 0);
  stage.OnViewClosed += [](auto&) { Outlines::AreSmooth = true; };
});
