#pragma once
#include <span>
#include <string_view>

#include "engine/data/Math.h"

constexpr float TrunkCloth = 8;  // so many decimetres of cloth lie around her trunk
constexpr float LegCloth = 5;    // and around each leg

// The patterns of the garment table: what is printed on cloth, dyed or woven into it.
struct Print {
  std::string_view name;
  float size = 2;  // decimetres for one repeat
  Color (*paint)(Vec2 at, Color main, Color second) = nullptr;  // at: from 0 to 1, upward
};
const Print* PrintOf(std::string_view name);  // none for plain cloth
std::span<const Print> Textiles();            // those of Textiles.cpp
std::span<const Print> Creatures();           // of Creatures.cpp
std::span<const Print> Conversations();       // of Conversation.cpp
std::span<const Print> Writings();            // of Written.cpp
std::span<const Print> Landscapes();          // and of Landscapes.cpp
