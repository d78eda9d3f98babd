#pragma once
#include "wardrobe/cloth/Ground.h"
#include "wardrobe/garments/Garment.h"

// The upper half of dresses, tops and coats.

// Distance from the skin, rounds of drawing taut, and how fast the trunk may narrow below the bust.
struct Fit {
  float ease;
  int smooth;
  std::optional<float> hang;
};
Fit FitOf(std::string_view cut);

// Positive where cloth stays. "deep": how much lower the back is cut.
float Neckline(const DressForm& form, std::string_view kind, Vec3 skin, float deep = 0);
// The upper edge of a bodice without shoulders, as a height for each angle.
float TopLine(const DressForm& form, std::string_view kind, float angle, float x);

// Positive on a sleeve, or on the arm if there is none. The seam is round below the arm: a straight one would run along the side of her
// trunk there, and fray as soon as she raises her arm.
float SleeveSeam(const DressForm& form, Vec3 skin);
Surface Trunk(const DressForm& form, const Surface& shell, std::string_view neckline, float bottom, float deep = 0);
// Cut from the same surface as the trunk, so that both meet at the armhole. Nothing for a sleeve of another name.
std::optional<Surface> Sleeves(const DressForm& form, const Surface& shell, std::string_view kind, std::string_view neckline);
Garment::Cover UnderBodice(const DressForm& form, std::string neckline, float bottom, std::string sleeve, float deep = 0);

// Padded, or cut to stand up.
void RaiseShoulders(const DressForm& form, Surface& shell, float by);
// The way of a strap over a shoulder, taut from one height to the other: her left one, or the right one when x is negative. Broad ones need
// more room there.
class OverShoulder {
 public:
  OverShoulder(const DressForm& form, float x, float front, float back, float width);

  Path path;
  std::vector<Vec3> normals;
  Weights WeightsAt(Vec3 place) const;  // what lies there doesn't fold where her skin does

 private:
  const DressForm& form_;
};
// Over both shoulders.
void AddStraps(Garment& garment, const DressForm& form, const Fabric& fabric, float x, float front, float back, float width);
// Around the waist, over the piece of cloth that it lies on.
Surface Belt(const DressForm& form, float height, float lift, float width, const Surface* over = nullptr, float thick = .035f);
Ground::Spot OnBelt(const DressForm& form, float angle, float height, float lift);  // for what is fixed to one

struct Upper {
  Garment garment;
  Surface cloth;         // the trunk, for what is sewn to it
  Surface sleeves = {};
};
enum class LowerEdge { Hemmed, SewnOn };  // to a skirt or to trousers
Upper MakeUpper(const DressForm& form, const Order& order, float bottom, LowerEdge edge = LowerEdge::Hemmed);
