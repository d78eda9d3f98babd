#pragma once
#include "engine/data/Texture.h"
#include "formats/kru/BlendNode.h"

namespace Tovani::Kru {

enum class RgbOutMode { ImageRGB, AlphaSrc };
enum class AlphaOutMode { ImageRGBAvg, AlphaSrc };
enum class AlphaSourceMode { ImageAlpha, ImageRGBAvg, One };

// Shows a texture of the asset.
class BitmapNode final : public BlendNodeOf<BitmapNode, BlendNodeType::bitmap> {
 public:
  explicit BitmapNode(std::string name);
  BitmapNode(const BitmapNode& other) : BlendNodeOf(other), BitmapData(other.BitmapData) { SetCanceled(true); }

  std::shared_ptr<TextureData> BitmapData;
  int ImageWidth() const;  // -1 without pixels
  int ImageHeight() const;

  const std::string& FileName() const { return stringParams_.find("filename")->second; }  // the texture's name
  enum RgbOutMode RgbOutMode() const { return static_cast<enum RgbOutMode>(intParams_.at("rgbOutMode")); }
  enum AlphaOutMode AlphaOutMode() const { return static_cast<enum AlphaOutMode>(intParams_.at("alphaOutMode")); }
  enum AlphaSourceMode AlphaSourceMode() const { return static_cast<enum AlphaSourceMode>(intParams_.at("alphaSrcMode")); }
  Vec2 PixelOffset() const { return Flat("pixelOffset"); }
  bool UsePixelOffset() const { return boolParams_.at("usePixelOffset"); }
  bool Premultiplied() const { return boolParams_.at("preMultiply"); }
  TextureFilter FilterMode() const { return TextureFilter(intParams_.at("filterMode")); }
  Rect ClipRectangle() const;  // as parts of the output size
  void SetFileName(std::string name) { SetString("filename", std::move(name)); }
  void SetRgbOutMode(enum RgbOutMode mode) { SetInt("rgbOutMode", int(mode)); }
  void SetAlphaOutMode(enum AlphaOutMode mode) { SetInt("alphaOutMode", int(mode)); }
  void SetAlphaSourceMode(enum AlphaSourceMode mode) { SetInt("alphaSrcMode", int(mode)); }
  void SetPixelOffset(Vec2 offset) { SetVector2("pixelOffset", offset); }
  void SetUsePixelOffset(bool use) { SetBool("usePixelOffset", use); }
  void SetPremultiplied(bool premultiplied) { SetBool("preMultiply", premultiplied); }
  void SetFilterMode(TextureFilter filter) { SetInt("filterMode", int(filter)); }
  void SetClipRectangle(const Rect& clip);  // doesn't stop work in progress

  // In pixels.
  int ClipX() const { return Pixels(ClipRectangle().x, OutputWidth()); }
  int ClipY() const { return Pixels(ClipRectangle().y, OutputHeight()); }
  int ClipWidth() const { return Pixels(ClipRectangle().width, OutputWidth()); }
  int ClipHeight() const { return Pixels(ClipRectangle().height, OutputHeight()); }

  // Smoothly, or by taking the nearest pixel. The result stays as it was when the tree's work is stopped before the last pixel.
  void Resize(const std::vector<Color>& src, int inWidth, int inHeight, int outWidth, int outHeight, bool filter,
              std::vector<Color>& colorArray) const;

  std::string GetFullTreeTagName() const override { return "[" + Name() + ":" + FileName() + "]"; }
  void CalculateOutputSize(int& width, int& height) const override;

 private:
  static int Pixels(float part, int size) { return int(std::nearbyint(part * float(size))); }
  bool SetTextureCore(std::shared_ptr<TextureData> value) override;
  void DeserializeBlendNodeSpecific(BinaryReader& reader) override;
  void SerializeBlendNodeSpecific(BinaryWriter& writer) const override;
};

}  // namespace Tovani::Kru
