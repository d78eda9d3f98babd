#include "base/Format.h"
#include "wardrobe/Worklist.h"
#include "wardrobe/packages/Package.h"
#include "wardrobe/studio/Outfit.h"

namespace {

void Write(const House& house, const Order& order, const std::filesystem::path& file) {
  constexpr std::uintmax_t MostBytes = 1'000'000;
  const Wearable& worn = house.Worn(order.id);
  WriteZip(file, WornPackage(house.rig, worn, order, order.category == 17 ? "hair" : "cloth"));
  if (worn.Triangles() > House::MostTriangles(order) || std::filesystem::file_size(file) > MostBytes)
    throw std::runtime_error(Format("{0} ({1}) is too large: {2} triangles, {3} bytes", order.name, order.id, worn.Triangles(),
                                    std::filesystem::file_size(file)));
  const Covered hidden = Outfit(house, WithBasics(house, {order.id})).Hidden();
  if (!hidden[std::size_t(SlipTop)] || !hidden[std::size_t(SlipPants)])
    throw std::runtime_error(Format("{0} ({1}) lets the slip below it show", order.name, order.id));
}

void AddWornThings(Worklist& list, const Tables& tables) {
  for (const auto& [id, order] : tables.orders) {
    if (!CanMake(order)) continue;
    const auto make = [&order](const House& house, const std::filesystem::path& file) { Write(house, order, file); };
    list.push_back({PackagePath(order), order.words, make});
  }
}

const Adds wornThings(AddWornThings);

}  // namespace
