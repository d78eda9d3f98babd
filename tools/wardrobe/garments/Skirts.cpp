#include "wardrobe/garments/Skirts.h"

ColumnCut FullnessOf(const Order& order, float length) {
  const float l = std::clamp(length / 6, .35f, 2.f);
  const std::map<std::string_view, ColumnCut> cuts = {
      {"sheath", {}}, {"pencil", {}}, {"bodycon", {}}, {"qipao", {}},
      {"straight", {.slope = .02f}},
      {"slip", {.slope = .45f, .flare = .45f * l, .folds = 7, .depth = .07f, .start = .25f}},
      {"bias", {.slope = .3f, .flare = .55f * l, .folds = 7, .depth = .08f, .start = .2f}},
      {"mermaid", {.flare = 2, .flareFrom = .55f, .power = 1.5f, .folds = 16, .depth = .16f, .start = .58f}},
      {"aline", {.slope = 0, .flare = 1.25f * l, .power = 1, .folds = 8, .depth = .07f * l}},
      {"wrap", {.slope = .05f, .flare = .9f * l, .power = 1.1f, .folds = 6, .depth = .10f}},
      {"skater", {.slope = 0, .flare = 2.1f * l, .power = .9f, .folds = 13, .depth = .2f * l, .start = .02f}},
      {"circle", {.slope = 0, .flare = 2.6f * l, .power = .85f, .folds = 14, .depth = .24f * l, .start = .02f}},
      {"halter", {.slope = 0, .flare = 1.2f * l, .folds = 9, .depth = .1f}},
      {"tee", {.slope = .02f, .flare = .15f}},
      {"shirt", {.slope = .02f, .flare = .35f, .folds = 6, .depth = .04f}},
      {"shift", {.slope = 0, .flare = .4f}},
      {"tent", {.slope = 0, .flare = 1.35f * l, .power = 1.1f, .folds = 9, .depth = .14f * l}},
      {"empire", {.slope = 0, .flare = 1.5f * l, .folds = 12, .depth = .12f, .start = .02f}},
      {"pinafore", {.slope = 0, .flare = 1.2f * l, .folds = 20, .depth = .12f, .isPleated = true, .columns = 200}},
      {"pleated", {.slope = 0, .flare = .95f * l, .folds = 24, .depth = .22f, .start = .08f, .isPleated = true, .columns = 264, .rows = 24}},
  };
  const auto cut = cuts.find(order.cut);
  return cut == cuts.end() ? ColumnCut{.slope = 0, .flare = .8f * l, .folds = 8, .depth = .08f} : cut->second;
}

Garment Hanging(const DressForm& form, const Order& order, float top, float hem, const Surface* follow) {
  ColumnCut cut = FullnessOf(order, top - hem);
  cut.follow = follow;
  if (order.Has("train")) cut.train = 3;
  Garment skirt;
  skirt.Add(Column(form, top, hem, cut).Hemmed(), MainFabric(order), true);
  skirt.covers = UnderSkirt(form, hem, top + .2f);
  return skirt;
}

Garment::Cover UnderSkirt(const DressForm& form, float hem, float top) {
  return [=, &form](Vec3 p) { return form.Armhole(p) > -.02f ? -1 : std::min(p.y - hem - .6f, top - p.y); };
}
