#include "support/stage/ColorSwap_edits.h"

#include <cmath>

#include "avatar/kivCharacter.h"
#include "base/Format.h"
#include "data/db/Category.h"
#include "data/db/Product.h"
#include "engine/input/Input.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutType.h"
#include "support/StageView.h"

using Tovani::KIV::DB::Category;

struct ColorSwap_edits::Line {
  const char* label;
  float ColorSwap_edits::*value;
  const char* property = "";  // of the material; the first four belong to the slot
  float shownTimes = 0;       // and made whole; 0 for as it is
  const char* unit = "";
  int slot = 0;  // 0 for all
};

const ColorSwap_edits::Line ColorSwap_edits::Lines[] = {
    {"RED:", &ColorSwap_edits::valueR, "", 255},
    {"GREEN:", &ColorSwap_edits::valueG, "", 255},
    {"BLUE:", &ColorSwap_edits::valueB, "", 255},
    {"SOFTNESS(A):", &ColorSwap_edits::valueA, "", 255},
    {"REPLACE EFFECT LEVEL:", &ColorSwap_edits::FXLevel, "_OverallEffect", 100, "%"},
    {"EXTRA GLOSS:", &ColorSwap_edits::extraGloss, "_ExtraGloss_FromColor4", 0, "", 4},
    {"EXTRA METAL:", &ColorSwap_edits::extraMetal, "_ExtraMetal_FromColor5", 0, "", 5},
    {"OUTLINE WIDTH:", &ColorSwap_edits::outlineW, "_OutlineWidth"}};

static const Registered<ColorSwap_edits> registered;

namespace {

// What she wears of these, the first that there is.
Ref<SurfaceRenderer> Garment(const kivCharacter& figure) {
  for (const int category : {Category::DressesId, Category::TopsId, Category::SwimWearId, Category::LingerieId})
    for (const auto& worn : figure.EquipmentController->GetEquippedItemsObjects())
      if (const auto& thing = worn->ozuRootComponent; thing && worn->Product->CategoryId == category)
        return thing->Owner().GetInChildren<SurfaceRenderer>();
  return {};
}

}  // namespace

static const StageAction action("Colours of her clothes", [](StageView& stage) {
  const auto garment = Garment(stage.Figure());
  if (!garment) return stage.Say("She wears nothing that can be coloured.");
  stage.Show("ColorSwap_edits").Get<ColorSwap_edits>()->Edit(*garment);
  stage.Say("Keys 1 to 5 choose a colour, and so does a tap on it.");
});

void ColorSwap_edits::Edit(SurfaceRenderer& cloth) {
  rend = &cloth;
  before_ = cloth.Overrides;
  const ShaderValue* own = before_.Find("_MainTex");
  const auto texture = own ? std::get<PlacedTexture>(*own).texture : cloth.SharedMaterials.at(0)->GetTexture("_MainTex");
  if (!IsLive(texture)) return;
  cloth_ = SwappedCloth(texture->ToPicture());
  cloth_.TakeBack(colors_);
  shown_ = Texture::Create(1, 1);
  cloth.Overrides.SetTexture("_MainTex", shown_);
}

void ColorSwap_edits::OnStart() {
  MakeLines();
  Swatch->Clicked.Connect(this, [this] { Select(selected % SwappedCloth::Slots + 1); });
  Select(1);
}

void ColorSwap_edits::MakeLines() {
  for (const Line& line : Lines) {
    Object& row = Row->CopyTo(*Row->Parent());
    row.SetActive(true);
    rows_.push_back(&row);
    row.GetInChildren<Slider>()->Changed.Connect(this, [this, &line](float value) {
      this->*line.value = value;
      Refresh();
    });
  }
}

void ColorSwap_edits::OnFrame() {
  for (int slot = 1; slot <= SwappedCloth::Slots; ++slot)
    if (Engine::Instance().Input().WentDown(Key('0' + slot))) Select(slot);
}

void ColorSwap_edits::Select(int slot) {
  selected = slot;
  const Color color = colors_.GetColor(Format("_NewColor{0}", slot));
  valueR = color.r, valueG = color.g, valueB = color.b;
  valueA = colors_.GetFloat(Format("_Soft_FallOff{0}", slot));
  Refresh();
}

void ColorSwap_edits::Refresh() {
  const Color color{valueR, valueG, valueB};
  colors_.SetColor(Format("_NewColor{0}", selected), color);
  colors_.SetFloat(Format("_Soft_FallOff{0}", selected), valueA);
  for (std::size_t i = 0; i < rows_.size(); ++i) {
    const Line& line = Lines[i];
    const float value = this->*line.value;
    colors_.SetFloat(line.property, value);
    rows_[i]->SetActive(line.slot == 0 || line.slot == selected);
    rows_[i]->GetInChildren<Slider>()->SetValueSilently(value);
    const std::string number = line.shownTimes > 0 ? ToText(int(std::nearbyint(value * line.shownTimes))) : ToText(value);
    rows_[i]->GetInChildren<::Text>()->SetText(line.label + number + line.unit);
  }
  colors_.SetColor("_OutlineColor", colors_.GetColor("_NewColor1"));
  Swatch->Get<Image>()->Color = color;
  Heading->SetText(Format("Press 1-5 to pick the color to affect: Current Color : {0}", selected));
  if (shown_) shown_->SetPicture(cloth_.In(colors_));
}

void ColorSwap_edits::OnDestroyed() {
  if (rend && shown_) rend->Overrides = before_;
}
