#include "wardrobe/cloth/Fabric.h"

#include <algorithm>

namespace {

float SheenOf(std::string_view fabric) {
  const std::pair<std::string_view, float> sheens[] = {
      {"velvet", Sheen::Velvet}, {"satin", Sheen::Satin}, {"silk", Sheen::Satin}, {"metal", Sheen::Satin}, {"sequin", Sheen::Satin}, {"glitter", Sheen::Satin},
      {"vinyl", Sheen::Satin}, {"crystal", Sheen::Satin}, {"pearl", Sheen::Lips}, {"leather", Sheen::Lips}, {"nylon", Sheen::Skin}, {"brocade", Sheen::Lips}};
  for (const auto& [name, sheen] : sheens)
    if (name == fabric) return sheen;
  return Sheen::Matte;
}

void Paint(std::uint8_t* pixel, Color colour) {
  for (const float part : {colour.r, colour.g, colour.b, colour.a}) *pixel++ = std::uint8_t(std::clamp(part, 0.f, 1.f) * 255 + .5f);
}

}  // namespace

Fabric MakeFabric(std::string_view fabric, std::string_view pattern, Color main, Color second) {
  constexpr int Size = 256;
  auto picture = std::make_shared<Picture>(Size, Size);
  for (int y = 0; y < Size; ++y)
    for (int x = 0; x < Size; ++x) Paint(picture->At(x, y), pattern == "stripes" && y * 5 / Size % 2 == 1 ? second : main);
  return {std::move(picture), 2, SheenOf(fabric)};
}

Fabric TrimFabric(const Order& order) {
  const bool isMetal = order.HasAny({"gold", "brass", "silver", "zip", "metal"});
  return MakeFabric(isMetal ? "metal" : "satin", "plain", order.secondColour, order.secondColour);
}
