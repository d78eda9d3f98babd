#pragma once
#include "wardrobe/geometry/Parallel.h"
#include "wardrobe/packages/SkinPart.h"
#include "wardrobe/packages/Wearable.h"

// Everything that all products share, made once: the figure, what garments are cut and finished on, and the tables.
class House {
 public:
  explicit House(const std::filesystem::path& content);

  const HumanData data;
  const Figure figure;
  const DressForm form;
  const Rig rig;
  const Skin skin;
  const Finisher finisher;
  const Tables tables;

  static std::size_t MostTriangles(const Order& order);  // of what is worn, since each frame draws them all

  // Made at the first question.
  const Wearable& Worn(int product) const;
  const Picture& Painted(int product) const;  // make-up and tattoos: see PaintedBy
  const std::vector<SkinModel>& Bare() const;  // all of her skin: trunk, arms, legs, as BodyParts has them, and the head

 private:
  std::map<int, Once<Wearable>> worn_;
  std::map<int, Once<Picture>> painted_;
  Once<std::vector<SkinModel>> bare_;
};
