#include "engine/graphics/TextureStore.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <bit>
#include <cstring>

#include "engine/data/Texture.h"
#include "engine/graphics/GlContext.h"

namespace {

bool IsOpaque(const Bytes& pixels) {
  for (std::size_t i = 3; i < pixels.size(); i += 4)
    if (pixels[i] != 255) return false;
  return true;
}

Bytes Multiplied(Bytes pixels) {
  for (std::size_t i = 0; i + 3 < pixels.size(); i += 4) {
    const unsigned alpha = pixels[i + 3];
    if (alpha == 255) continue;
    for (std::size_t part = i; part < i + 3; ++part) pixels[part] = std::uint8_t((pixels[part] * alpha + 127) / 255);
  }
  return pixels;
}

// One of the sizes in which a texture is kept.
struct Level {
  int width, height;
  const Bytes& pixels;
};

std::uint32_t PixelAt(const Bytes& pixels, std::size_t index) {
  std::uint32_t pixel;
  std::memcpy(&pixel, &pixels[index * 4], 4);
  return pixel;
}

// Two of the four colours at a time, each with room above it.
std::uint32_t Average(std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d) {
  constexpr std::uint32_t Low = 0x00FF00FF, Half = 0x00020002;
  const std::uint32_t even = ((a & Low) + (b & Low) + (c & Low) + (d & Low) + Half) >> 2 & Low;
  const std::uint32_t odd = ((a >> 8 & Low) + (b >> 8 & Low) + (c >> 8 & Low) + (d >> 8 & Low) + Half) >> 2 & Low;
  return even | odd << 8;
}

// The next smaller level. A last row or column without a neighbour is left out, as drivers do it.
Picture Halved(const Level& from) {
  Picture half(std::max(1, from.width / 2), std::max(1, from.height / 2));
  const std::size_t width = std::size_t(from.width), right = from.width > 1 ? 1 : 0, above = from.height > 1 ? width : 0;
  for (std::size_t y = 0, to = 0; y < std::size_t(half.height); ++y)
    for (std::size_t x = 0; x < std::size_t(half.width); ++x, to += 4) {
      const std::size_t at = 2 * (y * width + x);
      const std::uint32_t pixel = Average(PixelAt(from.pixels, at), PixelAt(from.pixels, at + right), PixelAt(from.pixels, at + above),
                                          PixelAt(from.pixels, at + above + right));
      std::memcpy(&half.pixels[to], &pixel, 4);
    }
  return half;
}

void Send(int number, const Level& level) {
  glTexSubImage2D(GL_TEXTURE_2D, number, 0, 0, level.width, level.height, GL_RGBA, GL_UNSIGNED_BYTE, level.pixels.data());
}

void SendSmallerLevels(const Level& whole) {
  Picture last = Halved(whole);
  for (int number = 1;; last = Halved({last.width, last.height, last.pixels}), ++number) {
    Send(number, {last.width, last.height, last.pixels});
    if (last.width == 1 && last.height == 1) return;
  }
}

void SetSampling(TextureFilter filter) {
  const bool isPoint = filter == TextureFilter::Point;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, isPoint ? GL_NEAREST : GL_LINEAR_MIPMAP_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, isPoint ? GL_NEAREST : GL_LINEAR);
}

}  // namespace

TextureStore::TextureStore(bool multipliesColors) : multipliesColors_(multipliesColors), drawsOnCpu_(DrawsOnCpu()) {}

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
  const Bytes pixels = IsReady(texture) ? Bytes() : PixelsOf(texture);  // large pictures are copied only when they have to be
  const Level whole{texture.Width(), texture.Height(), pixels.empty() ? texture.Data() : pixels};
  Send(0, whole);
  // A driver without a graphics chip would compile a program first, for 40 ms and for each kind of size.
  if (!drawsOnCpu_) glGenerateMipmap(GL_TEXTURE_2D);
  else if (whole.width > 1 || whole.height > 1) SendSmallerLevels(whole);
  SetSampling(texture.Filter);
}

bool TextureStore::IsReady(const Texture& texture) const {
  const Bytes& data = texture.Data();
  return texture.Format() == TextureFormat::RGBA32 && !data.empty() && (!multipliesColors_ || IsOpaque(data));
}

Bytes TextureStore::PixelsOf(const Texture& texture) const {
  Bytes pixels = texture.ToPicture().pixels;
  if (multipliesColors_) return Multiplied(std::move(pixels));
  return pixels;
}

void TextureStore::ReleaseUnused() {
  std::erase_if(copies_, [](const auto& entry) {
    const auto texture = entry.second.texture.lock();
    if (IsLive(texture)) return false;
    glDeleteTextures(1, &entry.second.id);
    return true;
  });
}
