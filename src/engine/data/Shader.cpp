#include "engine/data/Shader.h"

#include <algorithm>
#include <array>

namespace {

constexpr Vec4 White{1, 1, 1, 1};
constexpr Color Clear{0, 0, 0, 0};

// A material may want to be drawn in another way: 0 opaque, 1 cut out, 2 and 3 blended.
const ShaderProperty Mode{"_Mode", -1.f};

// The names are those that the assets and their importers use.
const ShaderProperty Lit[]{{"_MainTex", PlacedTexture{}}, {"_Color", White}, {"_BumpMap", PlacedTexture{}}, Mode};
const ShaderProperty Cutout[]{{"_MainTex", PlacedTexture{}}, {"_Alpha", PlacedTexture{}}, {"_Color", White}, {"_Cutoff", 0.5f}, Mode};
const ShaderProperty Hair[]{{"_MainTex", PlacedTexture{}}, {"_Alpha", PlacedTexture{}}, {"_Color", White}, {"_AlphaTestRef", 0.5f}, Mode};
const ShaderProperty Blended[]{{"_MainTex", PlacedTexture{}}, {"_Alpha", PlacedTexture{}}, {"_Color", White}, Mode};
const ShaderProperty Eye[]{{"_MainTex", PlacedTexture{}}, {"_Color", White}, {"_PupilTex", PlacedTexture{}, Clear},
                           {"_ContactLensTex", PlacedTexture{}, Clear}};
const ShaderProperty Lightmapped[]{{"_MainTex", PlacedTexture{}}, {"_Color", White}, {"_LightMap", PlacedTexture{}}};

const Shader Shaders[]{
    {"Diffuse", Shader::Surface::Opaque, 2000, false, Lit},
    {"Pellida/Surface/Face", Shader::Surface::Opaque, 2000, false, Lit},
    {"Pellida/Surface/Skin", Shader::Surface::Opaque, 2000, false, Lit},
    {"Transparent/Cutout/Diffuse TwoSided", Shader::Surface::Cutout, 2450, true, Cutout},
    {"Pellida/Surface/Transparent/Cutout/Diffuse ThreePass", Shader::Surface::Cutout, 2450, true, Cutout},
    {"Vazorez/Hair Shader", Shader::Surface::Cutout, 2450, true, Hair},
    {"Transparent/Diffuse TwoSided", Shader::Surface::Blended, 3000, true, Blended},
    {"Pellida/Surface/EyeLash", Shader::Surface::Blended, 3000, true, Blended},
    {"Pellida/Surface/Eye", Shader::Surface::Eye, 2000, false, Eye},
    {"Pellida/Surface/Eye Masked", Shader::Surface::Eye, 2000, false, Eye},
    {"Legacy Shaders/Lightmapped/Diffuse", Shader::Surface::Lightmapped, 2000, false, Lightmapped},
};

}  // namespace

const Shader* Shader::Find(std::string_view name) {
  const auto known = std::ranges::find(Shaders, name, &Shader::name);
  return known == std::end(Shaders) ? nullptr : known;
}

const ShaderProperty* Shader::Property(std::string_view property) const {
  const auto known = std::ranges::find(properties, property, &ShaderProperty::name);
  return known == properties.end() ? nullptr : &*known;
}
