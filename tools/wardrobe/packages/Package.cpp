#include "wardrobe/packages/Package.h"

#include "base/Base64.h"
#include "base/Format.h"
#include "formats/imaging/PvrWriter.h"
#include "wardrobe/packages/ShapeFile.h"
#include "wardrobe/packages/Space.h"
#include "wardrobe/packages/Wearable.h"

namespace {

std::string Packed(const Covered& covered) {
  Bytes bits((covered.size() + 7) / 8);
  for (std::size_t i = 0; i < covered.size(); ++i)
    if (covered[i]) bits[i / 8] = std::uint8_t(bits[i / 8] | 1 << i % 8);
  return ToBase64(bits);
}

// How far shoes lift her: by the heel, and by what they have below the foot.
std::string Lift(const Order& order) {
  constexpr float Centimetre = Scale / 10, Lower = .27f;  // soles reach that much below the floor that they are made on
  if (order.heel == 0 && order.category != 5) return "";
  return Format(R"( heel="{0}" shoe="{1}")", std::max(0.f, order.heel - order.sole) * Centimetre, (order.sole + Lower) * Centimetre);
}

}  // namespace

DataToPack PictureEntry(std::string name, const Picture& picture) {
  return {std::move(name) + ".etc2.pvr", Tovani::Imaging::WritePvr(picture)};
}

DataToPack WearingEntry(std::string_view sip) { return {"wearing.sip", {sip.begin(), sip.end()}}; }

std::string PackagePath(const Order& order) { return Format("3DPackages/Material/texture_c_hd_pvretc2.{0}.ozu", order.texture); }

Package WornPackage(const Rig& rig, const Wearable& wearable, const Order& order, std::string_view layer) {
  ShapeFile shape(rig);
  const bool isPartlySheer = !wearable.sheer.triangles.empty();  // then nothing else may name a layer
  if (!wearable.opaque.triangles.empty())
    shape.Add({"worn", isPartlySheer ? std::string(layer) : Format("{0}_layer_0", layer), "cloth"}, wearable.opaque);
  if (isPartlySheer) shape.Add({"sheer", "eye_lash", "cloth"}, wearable.sheer);
  return {{"shape.kru", shape.Data()}, PictureEntry("cloth", wearable.picture),
          WearingEntry(Format(R"(<sip display="{0}" outline="{1}"{2}/>)", Packed(wearable.covered), wearable.outline.Text(), Lift(order)))};
}
