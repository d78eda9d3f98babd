#include "formats/kru/BitmapNode.h"

#include "base/Require.h"
#include "formats/kru/FileNameExtensionMethods.h"
#include "formats/kru/TextureData.h"

namespace Tovani::Kru {

BitmapNode::BitmapNode(std::string name) : BlendNodeOf(std::move(name)) {
  SetFileName("");
  SetAlphaOutMode(AlphaOutMode::AlphaSrc);
  SetRgbOutMode(RgbOutMode::ImageRGB);
  SetAlphaSourceMode(AlphaSourceMode::ImageAlpha);
  SetPixelOffset({});
  SetUsePixelOffset(false);
  SetPremultiplied(false);
  SetFilterMode(TextureFilter::Bilinear);
  SetClipRectangle({0, 0, 1, 1});
}

int BitmapNode::ImageWidth() const { return BitmapData ? BitmapData->Width() : -1; }
int BitmapNode::ImageHeight() const { return BitmapData ? BitmapData->Height() : -1; }

Rect BitmapNode::ClipRectangle() const {
  const Vec4& clip = vectorParams_.find("clipRect")->second;
  return {clip.x, clip.y, clip.z, clip.w};
}

void BitmapNode::SetClipRectangle(const Rect& clip) {
  vectorParams_.insert_or_assign("clipRect", Vec4{clip.x, clip.y, clip.width, clip.height});
}

bool BitmapNode::SetTextureCore(std::shared_ptr<TextureData> value) {
  BitmapData = std::move(value);
  return true;
}

void BitmapNode::CalculateOutputSize(int& width, int& height) const {
  width = std::max(width, ImageWidth());
  height = std::max(height, ImageHeight());
}

void BitmapNode::DeserializeBlendNodeSpecific(BinaryReader& reader) {
  SetFileName(FileNameExtensionMethods::GetPathWithoutImageExtension(reader.ReadString()));
  SetInt("alphaOutMode", reader.Read<std::uint8_t>());
  SetInt("rgbOutMode", reader.Read<std::uint8_t>());
  SetInt("alphaSrcMode", reader.Read<std::uint8_t>());
}

void BitmapNode::SerializeBlendNodeSpecific(BinaryWriter& writer) const {
  writer.WriteString(FileName());
  for (const char* mode : {"alphaOutMode", "rgbOutMode", "alphaSrcMode"}) writer.Write<std::uint8_t>(std::uint8_t(intParams_.at(mode)));
}

namespace {

// Where an output pixel comes from along one side: the pixels around it, and how near it is to the second.
struct Source {
  std::size_t first, second;
  float part;

  Source(float position, int size) {
    first = std::size_t(std::min(int(position), size - 1));
    second = std::min(first + 1, std::size_t(size - 1));
    part = std::clamp(position - float(first), 0.f, 1.f);
  }
};

}  // namespace

void BitmapNode::Resize(const std::vector<Color>& src, int inWidth, int inHeight, int outWidth, int outHeight, bool filter,
                        std::vector<Color>& colorArray) const {
  if (Canceled()) return;
  Require(inWidth > 0 && inHeight > 0 && src.size() >= std::size_t(inWidth) * std::size_t(inHeight), "the source has all its pixels");
  if (inWidth == outWidth && inHeight == outHeight) {
    colorArray = src;
    return;
  }
  std::vector<Color> resized;
  resized.reserve(std::size_t(outWidth) * std::size_t(outHeight));
  const float stepX = float(inWidth) / float(outWidth), stepY = float(inHeight) / float(outHeight);
  float y = 0;
  for (int row = 0; row < outHeight; ++row, y += stepY) {
    const Source v(y, inHeight);
    const Color* const top = &src[v.first * std::size_t(inWidth)];
    const Color* const low = &src[v.second * std::size_t(inWidth)];
    float x = 0;
    for (int column = 0; column < outWidth; ++column, x += stepX) {
      if (Canceled()) return;
      const Source u(x, inWidth);
      resized.push_back(filter ? Lerp(Lerp(top[u.first], top[u.second], u.part), Lerp(low[u.first], low[u.second], u.part), v.part)
                               : top[u.first]);
    }
  }
  colorArray = std::move(resized);
}

}  // namespace Tovani::Kru
