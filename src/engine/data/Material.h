#pragma once
#include <set>
#include <string>

#include "engine/data/PropertyBlock.h"
#include "engine/data/Resource.h"

// What a surface is made of: a shader and the values that it gives to it. Only what the shader declares can be set
// and read; the values stay when the shader is exchanged for one that knows them too.
class Material : public Resource {
 public:
  explicit Material(const ::Shader* shader = nullptr) : Shader(shader) {}

  const ::Shader* Shader;
  int RenderQueue = -1;  // -1 leaves it to the shader
  std::set<std::string, std::less<>> Keywords;

  bool Has(std::string_view property) const { return Shader && Shader->Property(property); }

  void SetFloat(std::string_view property, float value) { Set(property, value); }
  void SetVector(std::string_view property, Vec4 value) { Set(property, value); }
  void SetColor(std::string_view property, const Color& color);
  void SetTexture(std::string_view property, std::shared_ptr<Texture> texture);  // keeps its place
  void SetTextureScale(std::string_view property, Vec2 scale);
  void SetTextureOffset(std::string_view property, Vec2 offset);

  float GetFloat(std::string_view property) const;
  Vec4 GetVector(std::string_view property) const;
  Color GetColor(std::string_view property) const;
  std::shared_ptr<Texture> GetTexture(std::string_view property) const;  // none when it was destroyed
  PlacedTexture GetPlacedTexture(std::string_view property) const;

  int DrawingOrder() const { return RenderQueue >= 0 || !Shader ? RenderQueue : Shader->renderQueue; }
  std::shared_ptr<Material> Copy() const { return std::make_shared<Material>(*this); }

 private:
  void Free() override { values_.Clear(); }
  template <class T> T Get(std::string_view property) const;
  void Set(std::string_view property, ShaderValue value);

  PropertyBlock values_;
};
