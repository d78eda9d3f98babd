#include "engine/graphics/TextureStore.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <string_view>

#include "engine/data/Texture.h"

namespace {

constexpr GLenum Bc1 = 0x83F1, Bc3 = 0x83F3;  // from GL_EXT_texture_compression_s3tc

bool HasExtension(std::string_view name) {
  GLint count = 0;
  glGetIntegerv(GL_NUM_EXTENSIONS, &count);
  for (GLint i = 0; i < count; ++i)
    if (name == reinterpret_cast<const char*>(glGetStringi(GL_EXTENSIONS, GLuint(i)))) return true;
  return false;
}

GLenum CompressedFormat(TextureFormat format, bool takesBc) {
  switch (format) {
    case TextureFormat::ETC1_RGB:  // the newer format reads the older one
    case TextureFormat::ETC2_RGB: return GL_COMPRESSED_RGB8_ETC2;
    case TextureFormat::ETC2_RGBA1: return GL_COMPRESSED_RGB8_PUNCHTHROUGH_ALPHA1_ETC2;
    case TextureFormat::ETC2_RGBA8: return GL_COMPRESSED_RGBA8_ETC2_EAC;
    case TextureFormat::BC1: return takesBc ? Bc1 : GL_NONE;
    case TextureFormat::BC3: return takesBc ? Bc3 : GL_NONE;
    default: return GL_NONE;
  }
}

// Colours multiplied by their alpha mix without dark or light rims.
Bytes Multiplied(Bytes pixels) {
  for (std::size_t i = 0; i + 3 < pixels.size(); i += 4) {
    const unsigned alpha = pixels[i + 3];
    if (alpha == 255) continue;
    for (std::size_t part = i; part < i + 3; ++part) pixels[part] = std::uint8_t((pixels[part] * alpha + 127) / 255);
  }
  return pixels;
}

void SetSampling(const Texture& texture, bool hasSmallerLevels) {
  const bool isPoint = texture.Filter == TextureFilter::Point;
  const GLint smaller = isPoint ? GL_NEAREST : hasSmallerLevels ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, smaller);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, isPoint ? GL_NEAREST : GL_LINEAR);
}

}  // namespace

TextureStore::TextureStore() : takesBc_(HasExtension("GL_EXT_texture_compression_s3tc")) {}

TextureStore::~TextureStore() {
  for (const auto& [texture, copy] : copies_) glDeleteTextures(1, &copy.id);
}

void TextureStore::Bind(const std::shared_ptr<Texture>& texture, bool repeats) {
  Copy& copy = copies_[texture.get()];
  if (!copy.id) glGenTextures(1, &copy.id);
  glBindTexture(GL_TEXTURE_2D, copy.id);
  const bool isSame = copy.texture.lock() == texture;  // another one may have come to lie at the same address
  if (!isSame || copy.version != texture->Version()) Upload(*texture);
  copy.texture = texture;
  copy.version = texture->Version();
  const GLint wrap = repeats && texture->Wrap == TextureWrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
}

void TextureStore::Upload(const Texture& texture) {
  if (UploadCompressed(texture)) return SetSampling(texture, false);
  const Bytes pixels = texture.Format() == TextureFormat::RGBA32 ? Multiplied(texture.Data()) : texture.ToPicture().pixels;
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, texture.Width(), texture.Height(), 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
  glGenerateMipmap(GL_TEXTURE_2D);
  SetSampling(texture, true);
}

bool TextureStore::UploadCompressed(const Texture& texture) {
  const GLenum format = CompressedFormat(texture.Format(), takesBc_);
  if (format == GL_NONE) return false;
  while (glGetError() != GL_NO_ERROR) {}
  glCompressedTexImage2D(GL_TEXTURE_2D, 0, format, texture.Width(), texture.Height(), 0, GLsizei(texture.Data().size()),
                         texture.Data().data());
  return glGetError() == GL_NO_ERROR;
}

void TextureStore::ReleaseUnused() {
  std::erase_if(copies_, [](const auto& entry) {
    const auto texture = entry.second.texture.lock();
    if (IsLive(texture)) return false;
    glDeleteTextures(1, &entry.second.id);
    return true;
  });
}
