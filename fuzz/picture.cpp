#include "engine/data/Picture.h"
#include "fuzz/Fuzz.h"

void Fuzz(std::span<const std::uint8_t> data) { DecodePicture(data, 1'000'000); }
