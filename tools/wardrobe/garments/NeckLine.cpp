#include "wardrobe/garments/NeckLine.h"

NeckLine::NeckLine(const DressForm& form, const Order& order)
    : form_(form), order_(order), line_(Line(order.length == "long" ? 1.5f : .5f, .1f)), main_(MainFabric(order)),
      second_(Plain("metal", order.secondColour)) {}

// Around the neck, down in front by so much, and back to where it begins.
Path NeckLine::Line(float drop, float lift) const {
  const bool isLong = drop > 1;  // then it hangs in a point
  Path line;
  for (const float angle : Steps(-Pi, Pi, 73)) {
    const float ahead = std::cos(angle), side = std::sin(angle);
    const float down = drop * (isLong ? std::pow(1 - std::abs(side), .85f) * float(ahead > 0) : SmoothStep(ahead, -.5f, 1));
    const Vec3 place(side * .6f, form_.neck + .1f - down - .2f * ahead, ahead * (ahead > 0 ? 1.03f : .55f) + .11f);
    const float loose = SmoothStep(ahead, .6f, 1);  // in front it hangs, and elsewhere it rests on her shoulders
    line.push_back(OnCloth(place, lift * Lerp(.45f, 1.f, loose)).position);
  }
  return line;
}

// Below the collarbones it lies on what is worn there, which doesn't follow her skin.
Mould::Laid NeckLine::OnCloth(Vec3 place, float lift) const {
  Mould::Laid laid = form_.OnBody(place, lift);
  Vec3& p = laid.position;
  const float low = SmoothStep(form_.neck - p.y, .6f, 1.1f), angle = form_.AngleOf(p);
  const float missing = form_.Radius(angle, p.y, lift + .05f) - std::hypot(p.x, p.z - form_.Centre(p.y));
  p += Vec3(std::sin(angle), 0, std::cos(angle)) * (std::max(0.f, missing) * low);
  laid.normal = Unit(Lerp(laid.normal, {std::sin(angle), 0, std::cos(angle)}, low));
  return laid;
}

Ground::Spot NeckLine::Below(float by, float lift) const {
  const auto [position, normal] = OnCloth(line_[line_.size() / 2] - Vec3(0, by, 0), lift);
  return {position, normal, form_.WeightsNear(position)};
}

void NeckLine::AddChain(const Fabric& metal, float link) {
  Add(Chain(line_, link, link * .14f, [this](Vec3 place) { return Out(place); }), metal);
}

void NeckLine::Pin(const Ground::Spot& spot, Surface thing, const Fabric& fabric, Vec3 place) {
  worn_.Add(Pinned(Placed(std::move(thing), place), spot), fabric);
}
