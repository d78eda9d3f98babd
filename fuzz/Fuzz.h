#pragma once
#include <span>

#include "base/Bytes.h"

// Reads the data as one of the game's readers would. It may throw a std::exception, as readers do for damaged data, and it may
// do nothing worse. Each file of this folder defines it for one reader.
void Fuzz(std::span<const std::uint8_t> data);
