#pragma once
#include <memory>
#include <span>

#include "base/Bytes.h"

class Texture;

// Makes PVRTC textures of plain ones.
class PVRTCEncoder {
 public:
  static Bytes EncodeToPVRTC(std::span<const std::uint8_t> rgba, int width, int height);
  static std::shared_ptr<Texture> Encode(const Texture& src);  // without alpha
};
