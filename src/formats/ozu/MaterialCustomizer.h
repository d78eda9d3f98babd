#pragma once
#include <vector>

#include "base/IgnoringCase.h"
#include "formats/ozu/MaterialCustomItem.h"

namespace Tovani::Imaging {
class TextureDecoder;
}

namespace Tovani::Ozu {

using DecodedTextures = MapIgnoringCase<std::shared_ptr<Imaging::TextureDecoder>>;  // by texture name

// Changes to the avatar's materials, in the order in which they are made: those of a package, or the colours of cosmetics.
class MaterialCustomizer {
 public:
  using Item = std::shared_ptr<MaterialCustomItem>;  // copies of a customizer share their items

  std::string AssetId;  // of the package, or what else made it
  std::shared_ptr<DecodedTextures> DecompressedTextures = std::make_shared<DecodedTextures>();  // which items name

  // The colour goes to every material that the type concerns. Throws std::invalid_argument for a type that is no colour.
  MaterialCustomizer& AddColor(std::string_view jsonType, float r, float g, float b, float a);
  MaterialCustomizer& AddSkinColor(float r, float g, float b, float a);
  MaterialCustomizer& AddLipColor(float r, float g, float b, float a);
  MaterialCustomizer& AddEyelashColor(float r, float g, float b, float a);
  MaterialCustomizer& AddEyeColor(float r, float g, float b, float a);
  MaterialCustomizer& AddEyebrowColor(float r, float g, float b, float a);
  void AddItem(Item item);  // an opacity in percent becomes one in 255 steps

  const std::vector<Item>& Items() const { return items_; }
  bool IsEmpty() const { return items_.empty(); }
  void ClearItems() { items_.clear(); }
  std::shared_ptr<MaterialCustomizer> Clone() const { return std::make_shared<MaterialCustomizer>(*this); }
  std::string ToString() const;

  // Values as definition files have them: with a point, and commas that are passed over.
  static float ParseFloat(std::string_view text);  // to seven decimals; throws std::invalid_argument when it is no number
  static float StringToFloat(std::string_view text, float otherwise = 0);
  static int StringToInt(std::string_view text, int otherwise = 0);
  static Color StringToColor(std::string_view text);   // "1,0.5,0" or "1,0.5,0,1"; anything else is white
  static Vec2 StringToVector2(std::string_view text);  // anything else is 0
  static std::int32_t HashString(std::string_view text);

  struct Target {
    std::string matName, target, parameter;
  };
  static Target SplitTargetString(std::string_view path);  // "head_Material.Skin.Base.color", "head_Material.diffuse"

 private:
  std::vector<Item> items_;
};

}  // namespace Tovani::Ozu
