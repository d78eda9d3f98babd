#pragma once
#include <filesystem>
#include <optional>

#include "avatar/components/OzuRootComponent.h"
#include "avatar/import/MaterialKinds.h"

class TattooRendererComponent;

namespace Tovani::Ozu {

// One material of an asset, on the object that shows it. Colours, make-up and tattoos change it here; layers of them are put
// together into one texture by RenderMaterial().
class MaterialComponent : public Component {
 public:
  ~MaterialComponent() override;

  // A picture on top of the material's own.
  struct BlendLayer {
    std::string TextureName;
    std::shared_ptr<MaterialCustomizer> mc;  // has the picture
    Vec2 uvTiling{1, 1}, uvOffset;
    float rotDeg = 0;
  };

  std::string MaterialName;  // customizers call it by this
  OZUMaterialType OzuMaterialType = OZUMaterialType::None;
  Ref<OzuRootComponent> OzuComponent;
  std::shared_ptr<::Material> Material;
  std::shared_ptr<Texture> MaterialBaseTexture;  // below all layers
  std::shared_ptr<Texture> AltBaseTexture;       // in its place; owned
  std::shared_ptr<Texture> ClonedTexture;        // what the layers gave; owned
  Color MaterialBaseColor{0, 0, 0, 0};
  std::optional<Color> AltBaseColor;  // in its place; may exceed 1
  Color BaseColor() const { return AltBaseColor.value_or(MaterialBaseColor); }
  const std::shared_ptr<Texture>& Base() const;  // the skin that layers lie on
  int RenderQueue = 0;
  std::vector<BlendLayer> Layers;  // from the bottom up

  ShaderBinaryBlend::Quality RTQuality = ShaderBinaryBlend::Quality::R512;
  ShaderBinaryBlend::Colorbits RTColorType = ShaderBinaryBlend::Colorbits::ARGB;
  TextureFormat TempFormat = TextureFormat::RGB565;
  bool CompressedFinal = false;
  struct Fields : FieldList<&MaterialComponent::MaterialName, &MaterialComponent::OzuMaterialType, &MaterialComponent::OzuComponent,
                            &MaterialComponent::Material, &MaterialComponent::MaterialBaseTexture, &MaterialComponent::MaterialBaseColor,
                            &MaterialComponent::AltBaseColor, &MaterialComponent::RenderQueue, &MaterialComponent::Layers,
                            &MaterialComponent::RTQuality, &MaterialComponent::RTColorType, &MaterialComponent::TempFormat,
                            &MaterialComponent::CompressedFinal> {};  // all but the pictures that it owns
  void SetRenderQuality(bool compressed, ShaderBinaryBlend::Quality quality, ShaderBinaryBlend::Colorbits colorType, TextureFormat format);

  void Apply(const std::shared_ptr<MaterialCustomizer>& mc, bool IsUndo);
  void RenderMaterial(bool PingPong = false);  // shows the layers; without any, the material as it was made
  void PrepareToRender();                      // does the part of it that no layer changes
  void ForgetComposite();                      // frees what the layers gave

  void DumpLayers(const std::filesystem::path& folder) const;  // as PNG files, to be looked at

  void ApplyRenderQueue() { Material->RenderQueue = RenderQueue; }
  void SetRenderQueueOffset(int offset);  // counts from where transparent things are drawn
  void SetupMaterialWithBlendMode(BlendMode blendMode);  // whatever the shader does otherwise

  bool IsInMouth() const;  // customizers and renders leave teeth and tongue alone

  // The property that a node of a definition file stands for; empty for an unknown node.
  static std::string_view GetTextureParamNameForNode(std::string_view nodename);
  static std::string_view GetColorParamNameForNode(std::string_view nodename);
  static std::string GetKey(const MaterialCustomizer& mc, const MaterialCustomItem& item, bool alpha);  // of a texture in the root

 private:
  using Item = MaterialCustomItem;
  using Customizer = std::shared_ptr<MaterialCustomizer>;
  void ResetSkin();
  void ApplyToSkin(const Customizer& mc, const Item& item);
  void RemoveTextures(const MaterialCustomizer& takenOff);
  void ApplyByParameter(const Customizer& mc, const Item& item);  // to the material itself
  void Restore();  // what that has changed
  void SetTexture(const MaterialCustomizer& mc, const Item& item, std::string_view node);
  void PlaceTexture(const std::string& property, std::shared_ptr<Texture> texture, std::string_view node);
  // All that a composite follows from: the same gives the same.
  struct Recipe {
    struct Layer {
      std::shared_ptr<DecodedTextures> pictures;
      Vec2 tiling, offset;
      float degrees;
      friend bool operator==(const Layer&, const Layer&) = default;
    };
    std::shared_ptr<Texture> base;
    Color color;
    ShaderBinaryBlend::Quality quality;
    bool isCompressed, startsClear;
    std::vector<Layer> layers;
    friend bool operator==(const Recipe&, const Recipe&) = default;
  };
  Recipe RecipeNow(bool startsClear) const;
  std::shared_ptr<Texture> Composed(TattooRendererComponent& renderer);
  const Picture& Skin();

  std::vector<Customizer> customizers_;  // in the order in which they came
  std::shared_ptr<::Material> plain_;    // without any, once it was changed itself
  std::optional<Recipe> shown_;          // of the composite
  Picture skin_;  // the base without its compression
  std::weak_ptr<Texture> skinOf_;
};

}  // namespace Tovani::Ozu
