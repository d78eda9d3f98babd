#include "wardrobe/figure/Expression.h"

#include "base/Format.h"

namespace {

using Mix = HumanData::Mix;
using MixByWord = std::map<std::string_view, Mix>;

Mix One(std::string_view name, float share) { return {{Format("expression/units/caucasian/{0}", name), share}}; }

Mix Sum(std::initializer_list<Mix> mixes) {
  Mix sum;
  for (const Mix& mix : mixes)
    for (const auto& [name, share] : mix) sum[name] += share;
  return sum;
}

// Of the left and the right half of the face.
Mix Both(const std::string& name, float left, float right) {
  Mix mix;
  if (left != 0) mix.merge(One(ReplaceAll(name, "*", "left"), left));
  if (right != 0) mix.merge(One(ReplaceAll(name, "*", "right"), right));
  return mix;
}
Mix Both(const std::string& name, float share) { return Both(name, share, share); }

// Raised as a whole: the middle alone would look angry.
Mix Raised(float left, float right) {
  return Sum({Both("eyebrows-*-up", left * .7f, right * .7f), Both("eyebrows-*-inner-up", left, right),
              Both("eyebrows-*-extern-up", left * .4f, right * .4f)});
}

const MixByWord& Brows() {
  static const MixByWord brows = {{"neutral", {}}, {"raised", Raised(1.5f, 1.5f)}, {"lowered", Both("eyebrows-*-down", .9f)},
                                  {"oneraised", Raised(1.6f, 0)}, {"troubled", Both("eyebrows-*-inner-up", 2)}};
  return brows;
}

const MixByWord& Eyes() {
  static const MixByWord eyes = {{"open", {}}, {"half", Both("eye-*-closure", .38f)}, {"soft", Both("eye-*-slit", .35f)},
                                 {"closed", Both("eye-*-closure", 1.75f)}, {"wide", Both("eye-*-opened-up", 1.8f)},
                                 {"wink", Both("eye-*-closure", 1.75f, 0)}};
  return eyes;
}

const MixByWord& Mouths() {
  static const MixByWord mouths = {
      {"closed", {}},
      {"smile", Sum({One("mouth-corner-puller", .42f), One("mouth-open", .07f), One("mouth-part-later", .10f), Both("eye-*-slit", .22f)})},
      {"smirk", One("mouth-left-corner-puller", .55f)},
      {"pout", Sum({One("mouth-pursing", .28f), One("mouth-protusion", .15f)})},
      {"grin", Sum({One("mouth-corner-puller", .50f), One("mouth-open", .21f), One("mouth-part-later", .22f), Both("eye-*-slit", .38f)})},
      {"line", Sum({One("mouth-compression", .35f), One("mouth-corner-puller", -.5f)})},
      {"open", One("mouth-open", .22f)}};
  return mouths;
}

Vec3 TiltOf(std::string_view word) {
  static const std::map<std::string_view, Vec3> tilts = {{"none", {}}, {"left", {0, 3, -8}}, {"right", {0, -3, 8}}, {"up", {-8, 0, 0}},
                                                         {"down", {9, 0, 0}}};
  return tilts.at(word);
}

}  // namespace

Expression ExpressionOf(const Words& row) {
  const std::string& mouth = row.at("mouth");
  Expression expression{Sum({Brows().at(row.at("brows")), Eyes().at(row.at("eyes")), Mouths().at(mouth)}), {}, TiltOf(row.at("tilt")),
                        mouth == "smile" || mouth == "grin" || mouth == "open"};
  expression.blinking = expression.shapes;
  for (const auto& [name, share] : Eyes().at("closed")) expression.blinking[name] = share;
  return expression;
}

Mix StrongestShapes() {
  Mix strongest;
  for (const MixByWord* part : {&Brows(), &Eyes(), &Mouths()})
    for (const auto& [word, mix] : *part)
      for (const auto& [name, share] : mix)
        if (std::abs(share) > std::abs(strongest[name])) strongest[name] = share;
  return strongest;
}

std::vector<Vec3> MovesOf(const HumanData& data, const Mix& shapes) {
  std::vector<Vec3> moves(data.base.size());
  data.Apply(moves, shapes);
  return moves;
}
