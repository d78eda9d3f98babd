#pragma once
#include "engine/graphics/SurfaceRenderer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "support/stage/SwappedCloth.h"

// Sliders for the five colours of a cloth. What is changed is seen on whoever wears it, until this goes.
class ColorSwap_edits : public Component {
 public:
  Ref<::Text> Heading;
  Ref<Button> Swatch;  // shows the colour; a tap goes on to the next slot
  Ref<Object> Row;     // the pattern of a line, which has these:
  Ref<::Text> Value;
  Ref<Slider> Part;
  struct Fields : FieldList<&ColorSwap_edits::Heading, &ColorSwap_edits::Swatch, &ColorSwap_edits::Row, &ColorSwap_edits::Value,
                            &ColorSwap_edits::Part> {};

  Ref<SurfaceRenderer> rend;
  float valueR = 0, valueG = 0, valueB = 0, valueA = 0;  // colour and softness of the selected slot
  float FXLevel = 1, extraGloss = 0, extraMetal = 0, outlineW = 0;
  int selected = 1;  // to 5

  void Edit(SurfaceRenderer& cloth);
  void Select(int slot);
  const Material& Colors() const { return colors_; }

  void OnStart() override;
  void OnFrame() override;
  void OnDestroyed() override;

 private:
  struct Line;
  static const Line Lines[];
  void MakeLines();
  void Refresh();

  Material colors_{&SwappedCloth::Colors};
  SwappedCloth cloth_{{}};
  std::shared_ptr<Texture> shown_;
  PropertyBlock before_;
  std::vector<Ref<Object>> rows_;  // in the order of the lines
};
