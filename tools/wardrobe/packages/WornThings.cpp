#include "base/Format.h"
#include "wardrobe/Worklist.h"
#include "wardrobe/packages/Package.h"

namespace {

void AddWornThings(Worklist& list, const Tables& tables) {
  for (const auto& [id, order] : tables.orders) {
    if (!CanMake(order)) continue;
    const auto make = [&order](const House& house, const std::filesystem::path& file) {
      const bool isHair = order.category == 17, isShoe = order.category == 5;
      const Wearable wearable = house.finisher.Finish(MakeGarment(house.form, order), isHair || isShoe ? 10'000 : 8'000);
      WriteZip(file, WornPackage(house.rig, wearable, order, isHair ? "hair" : "cloth"));
    };
    list.push_back({Format("3DPackages/Material/texture_c_hd_pvretc2.{0}.ozu", order.texture), order.words, make});
  }
}

const Adds wornThings(AddWornThings);

}  // namespace
