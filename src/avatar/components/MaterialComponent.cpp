#include "avatar/components/MaterialComponent.h"

#include "avatar/components/TattooRendererComponent.h"
#include "base/Format.h"
#include "base/Log.h"
#include "base/io/WholeFile.h"
#include "engine/loop/Engine.h"
#include "formats/imaging/TextureDecoder.h"

namespace Tovani::Ozu {

namespace {

bool Contains(std::string_view text, std::string_view part) { return text.find(part) != std::string_view::npos; }

void DestroyIfAny(std::shared_ptr<Texture>& texture) {
  if (texture) texture->Destroy();
  texture.reset();
}

}  // namespace

MaterialComponent::~MaterialComponent() {
  DestroyIfAny(ClonedTexture);
  DestroyIfAny(AltBaseTexture);
}

bool MaterialComponent::IsInMouth() const {
  return Contains(Name(), "tongue") || Contains(Name(), "tougue") || Contains(Name(), "tooth");
}

void MaterialComponent::SetRenderQuality(bool compressed, ShaderBinaryBlend::Quality quality, ShaderBinaryBlend::Colorbits colorType,
                                         TextureFormat format) {
  CompressedFinal = compressed;
  RTQuality = quality;
  RTColorType = colorType;
  TempFormat = format;
}

void MaterialComponent::SetRenderQueueOffset(int offset) {
  RenderQueue = 3000 + offset;
  ApplyRenderQueue();
}

void MaterialComponent::SetupMaterialWithBlendMode(BlendMode blendMode) {
  Material->SetFloat("_Mode", float(blendMode));
  constexpr std::string_view keywords[] = {"", "_ALPHATEST_ON", "_ALPHABLEND_ON", "_ALPHAPREMULTIPLY_ON"};
  for (const auto keyword : keywords) Material->Keywords.erase(std::string(keyword));
  if (blendMode == BlendMode::Opaque) Material->RenderQueue = -1;
  else {
    Material->Keywords.emplace(keywords[int(blendMode)]);
    ApplyRenderQueue();
  }
}

// Layers

void MaterialComponent::ForgetComposite() {
  const auto shown = Material->GetTexture("_MainTex");
  if (shown && Contains(shown->Name, TattooRendererComponent::Mark)) {
    shown->Destroy();
    Material->SetTexture("_MainTex", nullptr);
  }
  DestroyIfAny(ClonedTexture);
  shown_.reset();
}

const std::shared_ptr<Texture>& MaterialComponent::Base() const { return IsLive(AltBaseTexture) ? AltBaseTexture : MaterialBaseTexture; }

MaterialComponent::Recipe MaterialComponent::RecipeNow(bool startsClear) const {
  Recipe recipe{Base(), BaseColor(), RTQuality, CompressedFinal, startsClear, {}};
  for (const BlendLayer& layer : Layers)
    recipe.layers.push_back({layer.mc->DecompressedTextures, layer.uvTiling, layer.uvOffset, layer.rotDeg});
  return recipe;
}

// Each change of make-up starts from the skin again, and to decode that takes longer than all layers.
const Picture& MaterialComponent::Skin() {
  const auto& base = Base();
  if (skinOf_.lock() == base) return skin_;
  skinOf_ = base;
  skin_ = base->ToPicture();
  for (std::size_t i = 3; i < skin_.pixels.size(); i += 4) skin_.pixels[i] = 255;
  return skin_;
}

void MaterialComponent::PrepareToRender() {
  if (IsLive(MaterialBaseTexture) && !Contains(Material->Name, "eye")) Skin();
}

void MaterialComponent::RenderMaterial(bool PingPong) {
  if (Contains(Material->Name, "eye")) return;
  if (!IsLive(MaterialBaseTexture)) return LogError("Base Material is null!!!");
  Object* object = Engine::Instance().FindByTag(TattooRendererComponent::Tag);
  const auto renderer = object ? object->Get<TattooRendererComponent>() : nullptr;
  Recipe recipe = RecipeNow(PingPong);
  if (!renderer || recipe == shown_) return;  // other clothes leave her make-up alone

  renderer->UsePingPong = PingPong;
  auto composite = Layers.empty() ? nullptr : Composed(*renderer);
  ForgetComposite();
  if (composite) shown_ = std::move(recipe);
  ClonedTexture = composite;
  Material->SetTexture("_MainTex", composite ? composite : Base());
  Material->SetColor("_Color", composite ? Color() : BaseColor());
}

std::shared_ptr<Texture> MaterialComponent::Composed(TattooRendererComponent& renderer) {
  renderer.SetRTQuality(RTQuality, RTColorType, MaterialBaseTexture->Width() == MaterialBaseTexture->Height());
  renderer.PreRenderSetup(Name());
  renderer.RenderLayer(PictureLayer{Skin(), BaseColor()});
  for (const BlendLayer& layer : Layers) {
    if (layer.mc->DecompressedTextures->IsEmpty()) continue;  // its package is damaged
    const auto& decoder = layer.mc->DecompressedTextures->begin()->second;
    const auto alpha = decoder->TextureCount() > 1 ? decoder->CreateTexture(1) : nullptr;
    renderer.RenderLayer(LayerProperties{decoder->CreateTexture(0), alpha, {}, layer.uvTiling, layer.uvOffset, layer.rotDeg});
  }
  auto composite = renderer.GetClonedTexture(CompressedFinal, Name(), false);
  renderer.PostRenderTeardown();
  return composite;
}

void MaterialComponent::DumpLayers(const std::filesystem::path& folder) const {
  const auto save = [&](const std::filesystem::path& name, const Texture& texture) {
    const Bytes png = EncodePng(texture.ToPicture());
    WriteWholeFile(folder / name.filename() += ".png", {reinterpret_cast<const char*>(png.data()), png.size()});
  };
  if (IsLive(AltBaseTexture)) save("AltBase", *AltBaseTexture);
  else if (IsLive(MaterialBaseTexture)) save("MaterialBase", *MaterialBaseTexture);
  LogInfo(Format("Num layers:{0}", Layers.size()));
  for (const BlendLayer& layer : Layers) {
    LogInfo("Layer:" + layer.TextureName);
    const DecodedTextures& textures = *layer.mc->DecompressedTextures;
    if (!textures.IsEmpty()) save(layer.TextureName, *textures.begin()->second->CreateTexture(0));
  }
}

}  // namespace Tovani::Ozu
