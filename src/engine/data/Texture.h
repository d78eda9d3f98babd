#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <string>

#include "engine/data/Math.h"
#include "engine/data/Picture.h"
#include "engine/data/Resource.h"

enum class TextureFormat {
  Unknown = 0,
  RGB24 = 3,
  RGBA32 = 4,
  ARGB32 = 5,
  RGB565 = 7,
  BC1 = 10,
  BC3 = 12,
  PVRTC_RGB2 = 30,
  PVRTC_RGBA2 = 31,
  PVRTC_RGB4 = 32,
  PVRTC_RGBA4 = 33,
  ETC1_RGB = 34,
  EAC_R = 41,
  EAC_RG = 43,
  ETC2_RGB = 45,
  ETC2_RGBA1 = 46,
  ETC2_RGBA8 = 47,
};

enum class TextureWrap { Repeat, Clamp };
enum class TextureFilter { Point, Bilinear, Trilinear };

// A picture that the renderer draws. It keeps its bytes in memory, so it can be read, copied and uploaded at any time.
class Texture : public Resource {
 public:
  static std::shared_ptr<Texture> Create(int width, int height, TextureFormat format = TextureFormat::RGBA32);
  static std::shared_ptr<Texture> Of(Picture picture, std::string name = {});

  // Raw data is used as it is stored, the first row at the bottom. False when there is less of it than size and format need.
  bool LoadRaw(std::span<const std::uint8_t> data);
  // PNG or JPEG; the texture takes the picture's size. False, and the texture stays as it was, when it can't be read.
  bool LoadEncoded(std::span<const std::uint8_t> data);
  // Takes the picture's size. The format stays, apart from compressed ones, which can't be written.
  void SetPicture(Picture picture);
  Picture ToPicture() const;  // decoded; clear when there is nothing to decode
  std::shared_ptr<Texture> Copy() const { return std::make_shared<Texture>(*this); }

  int Width() const { return width_; }
  int Height() const { return height_; }
  TextureFormat Format() const { return format_; }
  const Bytes& Data() const { return data_; }
  int Version() const { return version_; }  // grows with every change of the pixels: the renderer uploads anew

  TextureWrap Wrap = TextureWrap::Repeat;
  TextureFilter Filter = TextureFilter::Bilinear;

 private:
  void Free() override { Bytes().swap(data_); }

  int width_ = 0, height_ = 0, version_ = 0;
  TextureFormat format_ = TextureFormat::RGBA32;
  Bytes data_;
};

bool HasAlpha(TextureFormat format);
// The bytes that one level of that size takes.
std::size_t BytesFor(TextureFormat format, int width, int height);

// A part of a texture as a widget shows it. The border, in pixels, keeps its size when the sprite is stretched.
struct Sprite {
  std::string Name;
  std::shared_ptr<::Texture> Texture;
  Rect Area;                     // in pixels, from the lower left corner
  Vec4 Border;                   // left, bottom, right, top
  float PixelsPerUnit = 100;

  static std::shared_ptr<Sprite> Of(std::shared_ptr<::Texture> texture);  // the whole texture
};
