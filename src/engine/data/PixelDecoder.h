#pragma once
#include <cstdint>
#include <span>

#include "engine/data/Picture.h"

enum class TextureFormat;

// The pixels behind a texture's stored data, the same ones that the graphics driver would show.
// Throws std::runtime_error when there are fewer bytes than the size needs, or the format isn't known.
Picture DecodePixels(TextureFormat format, int width, int height, std::span<const std::uint8_t> data);
