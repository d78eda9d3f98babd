#pragma once
#include "engine/graphics/SurfaceRenderer.h"

namespace Tovani::Ozu {

// Lets copies of one asset share their materials and still look different: its overrides count for its renderers alone.
class MaterialPropertyBlockSetter : public Component {
 public:
  template <class T>
  struct Property {
    std::string Name;
    T Value{};
  };
  using ColorProperty = Property<Color>;
  using FloatProperty = Property<float>;
  using VectorProperty = Property<Vec4>;
  using TextureProperty = Property<std::shared_ptr<Texture>>;

  // Where two have the same name, the later one counts.
  std::vector<ColorProperty> ColorOverrides;
  std::vector<FloatProperty> FloatOverrides;
  std::vector<VectorProperty> VectorOverrides;
  std::vector<TextureProperty> TextureOverrides;
  std::vector<Ref<SurfaceRenderer>> Renderers;
  std::string MaterialName;               // UpdateRendererList() takes only those that show it; empty for all
  std::shared_ptr<Texture> TextureToUse;  // for UseTexture()

  void UpdateMaterialPropertyBlock();  // from the overrides; shown from the next Apply() on
  void Apply();
  void Reset();  // takes all overrides off the renderers
  void UpdateRendererList();  // of this object and the active ones below it

  void UseTexture();
  Vec4 GetTextureTilingAndOffset() const;
  void SetTextureTilingAndOffset(Vec4 value);
  Color GetColor() const;  // clear when it isn't overridden
  void SetColor(const Color& color);

 private:
  PropertyBlock block_;
};

}  // namespace Tovani::Ozu
