#include "wardrobe/Worklist.h"
#include "wardrobe/packages/Package.h"

namespace {

void AddWornThings(Worklist& list, const Tables& tables) {
  for (const auto& [id, order] : tables.orders) {
    if (!CanMake(order)) continue;
    const auto make = [&order](const House& house, const std::filesystem::path& file) {
      WriteZip(file, WornPackage(house.rig, house.Worn(order.id), order, order.category == 17 ? "hair" : "cloth"));
    };
    list.push_back({PackagePath(order), order.words, make});
  }
}

const Adds wornThings(AddWornThings);

}  // namespace
