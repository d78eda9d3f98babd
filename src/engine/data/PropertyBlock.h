#pragma once
#include <map>
#include <string>
#include <string_view>

#include "engine/data/Shader.h"

// Values for a shader by their names. A renderer that has a block draws with these in place of its material's, so
// that copies of one product can share a material and still differ.
class PropertyBlock {
 public:
  void SetFloat(std::string_view name, float value) { Set(name, value); }
  void SetVector(std::string_view name, Vec4 value) { Set(name, value); }
  void SetColor(std::string_view name, const Color& color) { Set(name, Vec4{color.r, color.g, color.b, color.a}); }
  void SetTexture(std::string_view name, std::shared_ptr<Texture> texture) { Set(name, PlacedTexture{std::move(texture)}); }
  void Set(std::string_view name, ShaderValue value) { values_.insert_or_assign(std::string(name), std::move(value)); }

  const ShaderValue* Find(std::string_view name) const;  // null when it isn't set
  void Clear() { values_.clear(); }

 private:
  std::map<std::string, ShaderValue, std::less<>> values_;
};
