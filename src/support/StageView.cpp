#include "support/StageView.h"

#include <map>

#include "avatar/CharacterManager.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Template.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<StageElementView> registeredElement;
static const Registered<StageListAdapter> registeredList;
static const Registered<StageView> registered;

// On its own layer, since she is drawn over the gallery.
static const Sample<StageView> sample([](auto& view) {
  view.Owner().SetParent(&UIViewController::Instance().GetLayer(UILayer::Overlay), Placing::KeepLocal);
});
static const Sample<StageElementView> sampleElement([](auto& view) {
  static GalleryElementViewModel row("Turn her slowly", [] {});
  view.SetItemData(&row, 0);
});

namespace {

constexpr float Aside = 0.25f;  // of the width; the list stands there

auto& Actions() {
  static std::map<std::string, std::function<void(StageView&)>> actions;
  return actions;
}

}  // namespace

StageAction::StageAction(std::string name, std::function<void(StageView& stage)> act) {
  Actions().emplace(std::move(name), std::move(act));
}

void StageElementView::ShowItem() {
  Btn->SetLabel(ViewModel().Name);
  OnTap<&StageElementView::Btn>([this] { ViewModel().OnChosen(); });
}

void StageViewModel::Close() {
  if (HasFigure) {
    const auto characters = CharacterManager::Instance();
    characters->OrthographicCameraSetup->ChangeTo(ScreenSetup::AvatarResetZoom);
    characters->OrthographicCameraSetup->StepAside(0);
    characters->ShowCharacter(false);
  }
  BaseViewModel::Close();
}

kivCharacter& StageView::Figure() const { return *CharacterManager::Instance()->MainCharacter(); }

void StageView::FinishInit() {
  const auto characters = CharacterManager::Instance();
  characters->ShowCharacter(true);
  ViewModel().HasFigure = true;
  characters->OrthographicCameraSetup->StepAside(Aside);
  Place->Dragged.Connect(this, [this](Vec2 moved) {
    Object& figure = Figure().Owner();
    figure.SetLocalAngles(figure.LocalAngles() + Vec3(0, -180 * moved.x / Screen::Size().x));
  });
  StageListAdapter::Items rows;
  for (const auto& [name, act] : Actions())
    rows.push_back(std::make_shared<GalleryElementViewModel>(name, [this, act] {
      Clear();
      act(*this);
    }));
  List->ShowItems(std::move(rows));
  Clear();
}

void StageView::Clear() {
  while (Front->ChildCount() > 0) Front->Child(0).Destroy();
  Slider->Changed.DisconnectAll();
  Slider->Owner().SetActive(false);
  Say("");
}

Object& StageView::Show(std::string_view layout) {
  Object& shown = Templates::Find(layout)->CopyTo(*Front);
  shown.SetActive(true);
  return shown;
}

void StageView::Measure(float now, std::function<void(float part)> use) {
  Slider->Owner().SetActive(true);
  Slider->SetValueSilently(now);
  Slider->Changed.Connect(this, std::move(use));
}
