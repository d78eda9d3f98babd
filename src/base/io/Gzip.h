#pragma once
#include <span>

#include "base/Bytes.h"

Bytes Gzip(std::span<const std::uint8_t> data);
// Throws std::runtime_error when the data is damaged or ends too early.
Bytes Gunzip(std::span<const std::uint8_t> data);
