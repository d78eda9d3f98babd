#pragma once
#include <memory>
#include <span>
#include <string_view>
#include <variant>

#include "engine/data/Texture.h"

// A texture as a material places it on the surface.
struct PlacedTexture {
  std::shared_ptr<Texture> texture;
  Vec2 scale{1, 1}, offset;
  friend bool operator==(const PlacedTexture&, const PlacedTexture&) = default;
};

using ShaderValue = std::variant<float, Vec4, PlacedTexture>;  // colours are vectors too

// One of the values that a material can give to its shader, and what counts when it gives none.
struct ShaderProperty {
  std::string_view name;
  ShaderValue initial;
  Color whenUnset{1, 1, 1, 1};  // what a missing texture looks like
};

// How a surface is drawn: which values it takes, and what becomes of them.
struct Shader {
  enum class Surface { Opaque, Cutout, Blended, Eye, Lightmapped };

  std::string_view name;
  Surface surface = Surface::Opaque;
  int renderQueue = 2000;  // opaque 2000, cut out 2450, blended 3000: lower ones are drawn first
  bool twoSided = false;
  std::span<const ShaderProperty> properties;

  static const Shader* Find(std::string_view name);  // null when there is none of that name
  const ShaderProperty* Property(std::string_view property) const;  // likewise
};
