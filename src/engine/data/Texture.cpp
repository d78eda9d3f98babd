#include "engine/data/Texture.h"

#include <algorithm>

#include "base/Log.h"
#include "base/Require.h"
#include "engine/data/PixelDecoder.h"

namespace {

template <class Write>
Bytes EachPixel(const Picture& picture, std::size_t size, const Write& write) {
  Bytes data(picture.pixels.size() / 4 * size);
  std::uint8_t* to = data.data();
  for (std::size_t i = 0; i < picture.pixels.size(); i += 4, to += size) write(&picture.pixels[i], to);
  return data;
}

void WriteRgb565(const std::uint8_t* pixel, std::uint8_t* to) {
  const int value = (pixel[0] >> 3) << 11 | (pixel[1] >> 2) << 5 | pixel[2] >> 3;
  to[0] = std::uint8_t(value);
  to[1] = std::uint8_t(value >> 8);
}

Bytes Encoded(Picture&& picture, TextureFormat format) {
  switch (format) {
    case TextureFormat::RGB24: return EachPixel(picture, 3, [](auto* pixel, auto* to) { std::copy_n(pixel, 3, to); });
    case TextureFormat::ARGB32:
      return EachPixel(picture, 4, [](auto* pixel, auto* to) { std::rotate_copy(pixel, pixel + 3, pixel + 4, to); });
    case TextureFormat::RGB565: return EachPixel(picture, 2, WriteRgb565);
    default: return std::move(picture.pixels);
  }
}

bool IsPlain(TextureFormat format) {
  return format == TextureFormat::RGB24 || format == TextureFormat::ARGB32 || format == TextureFormat::RGB565;
}

}  // namespace

bool HasAlpha(TextureFormat format) {
  using enum TextureFormat;
  constexpr TextureFormat solid[] = {RGB24, RGB565, PVRTC_RGB2, PVRTC_RGB4, ETC1_RGB, ETC2_RGB};
  return std::ranges::find(solid, format) == std::end(solid);
}

std::size_t BytesFor(TextureFormat format, int width, int height) {
  const std::size_t w = std::size_t(width), h = std::size_t(height), blocks = ((w + 3) / 4) * ((h + 3) / 4);
  switch (format) {
    case TextureFormat::RGB24: return w * h * 3;
    case TextureFormat::RGB565: return w * h * 2;
    case TextureFormat::RGBA32:
    case TextureFormat::ARGB32: return w * h * 4;
    case TextureFormat::PVRTC_RGB2:
    case TextureFormat::PVRTC_RGBA2: return std::max<std::size_t>(w, 16) * std::max<std::size_t>(h, 8) / 4;
    case TextureFormat::PVRTC_RGB4:
    case TextureFormat::PVRTC_RGBA4: return std::max<std::size_t>(w, 8) * std::max<std::size_t>(h, 8) / 2;
    case TextureFormat::BC1:
    case TextureFormat::ETC1_RGB:
    case TextureFormat::EAC_R:
    case TextureFormat::ETC2_RGB:
    case TextureFormat::ETC2_RGBA1: return blocks * 8;
    case TextureFormat::BC3:
    case TextureFormat::EAC_RG:
    case TextureFormat::ETC2_RGBA8: return blocks * 16;
    case TextureFormat::Unknown: break;
  }
  return 0;
}

std::shared_ptr<Texture> Texture::Create(int width, int height, TextureFormat format) {
  Require(width > 0 && height > 0, "a texture has a size");
  auto texture = std::make_shared<Texture>();
  texture->width_ = width;
  texture->height_ = height;
  texture->format_ = format;
  texture->data_.resize(BytesFor(format, width, height));
  return texture;
}

std::shared_ptr<Texture> Texture::Of(Picture picture, std::string name) {
  auto texture = std::make_shared<Texture>();
  texture->SetPicture(std::move(picture));
  texture->Name = std::move(name);
  return texture;
}

bool Texture::LoadRaw(std::span<const std::uint8_t> data) {
  const std::size_t needed = BytesFor(format_, width_, height_);
  if (!IsLive() || data.size() < needed) return false;
  data_.assign(data.begin(), data.begin() + std::ptrdiff_t(needed));
  ++version_;
  return true;
}

bool Texture::LoadEncoded(std::span<const std::uint8_t> data) {
  auto picture = IsLive() ? DecodePicture(data) : std::nullopt;
  if (!picture) return false;
  SetPicture(std::move(*picture));
  return true;
}

void Texture::SetPicture(Picture picture) {
  width_ = picture.width;
  height_ = picture.height;
  if (!IsPlain(format_)) format_ = TextureFormat::RGBA32;
  data_ = Encoded(std::move(picture), format_);
  ++version_;
}

Picture Texture::ToPicture() const {
  Picture picture;
  if (!data_.empty()) Safely("no pixels of the texture " + Name, [&] { picture = DecodePixels(format_, width_, height_, data_); });
  if (picture.pixels.empty()) picture = Picture(width_, height_);
  return picture;
}

std::shared_ptr<Sprite> Sprite::Of(std::shared_ptr<::Texture> texture) {
  auto sprite = std::make_shared<Sprite>();
  sprite->Name = texture->Name;
  sprite->Area = {0, 0, float(texture->Width()), float(texture->Height())};
  sprite->Texture = std::move(texture);
  return sprite;
}
