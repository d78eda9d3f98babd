#pragma once
#include <memory>

class Texture;

// Makes compressed textures of plain ones.
class TextureEncoder {
 public:
  enum CompFormat { Default = 0, ETC1 = 1, PVRTC = 2 };

  // Null when there is nothing to compress: no texture, or one that isn't made of plain pixels.
  static std::shared_ptr<Texture> Compress(const std::shared_ptr<Texture>& source, CompFormat target);
};
