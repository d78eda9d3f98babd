#include "engine/graphics/TextureStore.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <bit>

#include "engine/data/Texture.h"

namespace {

Bytes Multiplied(Bytes pixels) {
  for (std::size_t i = 0; i + 3 < pixels.size(); i += 4) {
    const unsigned alpha = pixels[i + 3];
    if (alpha == 255) continue;
    for (std::size_t part = i; part < i + 3; ++part) pixels[part] = std::uint8_t((pixels[part] * alpha + 127) / 255);
  }
  return pixels;
}

void SetSampling(TextureFilter filter) {
  const bool isPoint = filter == TextureFilter::Point;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, isPoint ? GL_NEAREST : GL_LINEAR_MIPMAP_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, isPoint ? GL_NEAREST : GL_LINEAR);
}

}  // namespace

TextureStore::~TextureStore() {
  for (const auto& [texture, copy] : copies_) glDeleteTextures(1, &copy.id);
}

void TextureStore::Bind(const std::shared_ptr<Texture>& texture, bool repeats) {
  Copy& copy = copies_[texture.get()];
  glBindTexture(GL_TEXTURE_2D, copy.id);
  const bool isSame = copy.texture.lock() == texture;  // another one may have come to lie at the same address
  if (!isSame || copy.version != texture->Version()) Upload(*texture, copy);
  copy.texture = texture;
  copy.version = texture->Version();
  const GLint wrap = repeats && texture->Wrap == TextureWrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
}

// For all levels at once: otherwise the driver moves the first one when the others come.
void TextureStore::MakeRoom(const Texture& texture, Copy& copy) {
  if (copy.id && copy.width == texture.Width() && copy.height == texture.Height()) return;
  copy.width = texture.Width(), copy.height = texture.Height();
  glDeleteTextures(1, &copy.id);
  glGenTextures(1, &copy.id);
  glBindTexture(GL_TEXTURE_2D, copy.id);
  const int width = std::max(copy.width, 1), height = std::max(copy.height, 1);
  glTexStorage2D(GL_TEXTURE_2D, std::bit_width(unsigned(std::max(width, height))), GL_RGBA8, width, height);
}

// Compressed ones are decoded: the driver could take them as they are, but neither multiply their colours nor make their
// smaller levels, without which thumbnails look rough.
void TextureStore::Upload(const Texture& texture, Copy& copy) const {
  MakeRoom(texture, copy);
  Bytes pixels = texture.ToPicture().pixels;
  if (multipliesColors_) pixels = Multiplied(std::move(pixels));
  glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, texture.Width(), texture.Height(), GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
  glGenerateMipmap(GL_TEXTURE_2D);
  SetSampling(texture.Filter);
}

void TextureStore::ReleaseUnused() {
  std::erase_if(copies_, [](const auto& entry) {
    const auto texture = entry.second.texture.lock();
    if (IsLive(texture)) return false;
    glDeleteTextures(1, &entry.second.id);
    return true;
  });
}
