#include "wardrobe/garments/Hems.h"
#include "wardrobe/garments/Notions.h"
#include "wardrobe/garments/Stitches.h"
#include "wardrobe/garments/Trims.h"

Garment TrimsOfSkirt(const Surface& skirt, const DressForm& form, const Order& order, float top, float hem) {
  const Ground ground(form, skirt);
  Garment trims;
  if (order.cut == "shirt") {  // it closes down to the hem
    const Ground::Line line = Upright(0, top, hem + .03f, 24);
    trims.Add(ground.Strap(line, .2f, .015f), MainFabric(order));
    if (order.fabric == "denim")
      for (const float side : {.1f, -.1f})
        trims.Add(ground.Seam(Upright(side, top, hem + .04f, 24), .012f, .03f), DenimThread());
    for (float y = top - .35f; y > hem + .4f; y -= .58f) trims.Add(ground.Button({0, y}, .045f, .07f), TrimFabric(order));
  }
  if (order.Has("gold braid")) trims.Add(BraidDown(ground, top + .05f, hem + .03f), BraidOf(order));
  if (order.Has("deep pockets"))
    for (const float side : {1.f, -1.f})
      trims.Add(ground.Strap({{side * .8f, form.hip.y + 1}, {side * .95f, form.hip.y + .4f}, {side * 1.05f, form.hip.y - .2f}}, .16f, .05f),
                MainFabric(order));
  trims.Add(Strewn(skirt, form, order, 90)).Add(NotionsOfSkirt(skirt, form, order, top, hem));
  for (Piece& piece : trims.pieces) piece.hangs = true;
  return trims;
}
