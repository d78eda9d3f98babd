#pragma once
#include "formats/ozu/Outline.h"
#include "wardrobe/garments/Garment.h"
#include "wardrobe/packages/Skin.h"

// A garment as its package holds it: one mesh, besides what skin shows through, and one picture for all its fabrics, which lie
// in bands one above the other.
struct Wearable {
  Model opaque, sheer;
  Picture picture;
  Covered covered;
  Tovani::Ozu::Outline outline;

  std::size_t Triangles() const { return opaque.triangles.size() + sheer.triangles.size(); }
};

class Finisher {
 public:
  Finisher(const DressForm& form, const Rig& rig, const Skin& skin);

  // Stiff things have no more triangles than their shape needs; cloth has them where it bends, too.
  Wearable Finish(const Garment& garment, std::size_t mostTriangles, bool isStiff = false) const;

 private:
  void AddPiece(Model& model, const Piece& piece, const Surface* skirt, std::string_view carriedBy) const;
  Vec3 Bent(const Corner& corner) const;
  Covered CoveredBy(const Garment& garment) const;

  const DressForm& form_;
  const Rig& rig_;
  Nearest figure_, trunk_;  // her skin, and what of it cloth can hang around
  Sky sky_;
};
