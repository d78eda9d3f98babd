#pragma once
#include "wardrobe/Order.h"

// Lays beside the program what a new player's first minute needs, so that it needs no download: her, what she has on and what the
// first challenge offers, and the thumbnails of the shop in one archive.
void LayInitialBundle(const Tables& tables, const std::filesystem::path& made, const std::filesystem::path& bundle);
