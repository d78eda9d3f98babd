#pragma once
#include <filesystem>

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
    std::string Id, TextureName;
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
  Color MaterialBaseColor{0, 0, 0, 0};           // may exceed 1
  int RenderQueue = 0;
  std::vector<BlendLayer> Layers;  // from the bottom up

  ShaderBinaryBlend::Quality RTQuality = ShaderBinaryBlend::Quality::R512;
  ShaderBinaryBlend::Colorbits RTColorType = ShaderBinaryBlend::Colorbits::ARGB;
  TextureFormat TempFormat = TextureFormat::RGB565;
  bool CompressedFinal = false;
  void SetRenderQuality(bool compressed, ShaderBinaryBlend::Quality quality, ShaderBinaryBlend::Colorbits colorType, TextureFormat format);

  void Apply(const std::shared_ptr<MaterialCustomizer>& mc, bool IsUndo);
  void RenderMaterial(bool PingPong = false);  // shows the layers; without any, the material as it was made

  void DumpLayers(const std::filesystem::path& folder) const;  // as PNG files, to be looked at

  void ApplyRenderQueue() { Material->RenderQueue = RenderQueue; }
  void SetRenderQueueOffset(int offset);  // counts from where transparent things are drawn
  void SetupMaterialWithBlendMode(BlendMode blendMode);

  bool IsInMouth() const;  // customizers and renders leave teeth and tongue alone

  // The property that a node of a definition file stands for; empty for an unknown node.
  static std::string_view GetTextureParamNameForNode(std::string_view nodename);
  static std::string_view GetColorParamNameForNode(std::string_view nodename);
  static std::string GetKey(const MaterialCustomizer& mc, const MaterialCustomItem& item, bool alpha);  // of a texture in the root

 private:
  using Item = MaterialCustomItem;
  using Customizer = std::shared_ptr<MaterialCustomizer>;
  void ApplyItem(const Customizer& mc, const Item& item, bool IsUndo);
  void ApplyToEyes(MaterialCustomizer& mc);
  void TakeBackFromEyes(MaterialCustomizer& mc);
  // Gives the property its new value, or its old one back. The record keeps what was there before. False for an unknown parameter.
  bool SetProperty(const MaterialCustomizer& mc, const Item& item, Item& record, bool IsUndo);
  void SetColor(std::string_view property, const Item& item, Item& record);
  void SetTexture(const MaterialCustomizer& mc, const Item& item, Item& record);
  void TakeBackTexture(const MaterialCustomizer& mc, std::string_view node, const Item& record);
  void PlaceTexture(const std::string& property, std::shared_ptr<Texture> texture, std::string_view node);
  void ChangeLayers(const Customizer& mc, const Item& item, bool IsUndo);
  void ChangeTexture(const Customizer& mc, const Item& item, bool IsUndo);
  void ForgetComposite();
  std::shared_ptr<Texture> Composed(TattooRendererComponent& renderer);
  const Picture& Skin();

  Picture skin_;  // the base without its compression
  std::weak_ptr<Texture> skinOf_;
};

}  // namespace Tovani::Ozu
