#include "wardrobe/garments/Bodice.h"
#include "wardrobe/garments/Notions.h"
#include "wardrobe/garments/Skirts.h"
#include "wardrobe/garments/Trims.h"
#include "wardrobe/garments/Wraps.h"

namespace {

// Where the bodice ends and the skirt begins.
float SeamOf(const DressForm& form, const std::string& cut) {
  static const std::string_view atWaist[] = {"aline", "skater", "wrap", "tiered", "pinafore", "ballgown", "halter"};
  if (cut == "empire") return form.bust - .62f;
  if (cut == "tent") return form.bust - .4f;
  return std::ranges::find(atWaist, cut) != std::end(atWaist) ? form.waist : form.crotch + .9f;
}

Garment MakeDress(const DressForm& form, const Order& order) {
  if (order.cut == "blazer") return MakeGarment(form, AsCoat(order));
  static const std::map<std::string_view, Maker> wrapped = {{"sari", MakeSari}, {"lehenga", MakeLehenga}, {"hanbok", MakeHanbok}};
  if (const auto maker = wrapped.find(order.cut); maker != wrapped.end()) return maker->second(form, order);
  const float seam = SeamOf(form, order.cut);
  auto [dress, cloth, sleeves] = MakeUpper(form, order, seam - .03f, LowerEdge::SewnOn);
  const float hem = form.HemHeight(order.length);
  Garment skirt = Hanging(form, order, seam, hem, &cloth);
  Surface below;
  for (const Piece& piece : skirt.pieces) below.Add(piece.surface);
  dress.Add(std::move(skirt)).Add(TrimsOfSkirt(below, form, order, seam, hem));
  if (order.Has("over one shoulder")) dress.Add(ShoulderCloth(form, order, below));
  if (order.Has("sash")) dress.Add(Belt(form, seam + .08f, .035f, .34f, &cloth, .035f), TrimFabric(order));
  else if (seam == form.waist) dress.Add(Belt(form, seam, .03f, .13f, &cloth, .03f), BandFabric(order, seam));
  if (order.Has("apron")) return WithApron(std::move(dress), below, form, order, seam, hem);
  if (order.Has("fringe rows")) return DyedLikeFringe(std::move(dress), form, order, hem);
  if (order.Has("half finished"))
    return Halved(std::move(dress), MainFabric(order), MakeFabric("brocade", "damask", order.secondColour, ColourOf("#F6E3A8")));
  return dress;
}

const Makes dresses({1}, MakeDress);

}  // namespace
