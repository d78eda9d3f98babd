#pragma once
#include <memory>
#include <span>

#include "base/Bytes.h"

class Texture;

// Makes PVRTC textures of plain ones.
class PVRTCEncoder {
 public:
  static Bytes EncodeToPVRTC(std::span<const std::uint8_t> rgba, int width, int height);
  // Without alpha. Null when the texture is smaller than graphics chips take, which is 8 by 8 pixels.
  static std::shared_ptr<Texture> Encode(const Texture& src);
};
