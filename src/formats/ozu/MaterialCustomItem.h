#pragma once
#include <memory>
#include <string>

#include "engine/data/Math.h"

namespace Tovani::Ozu {

// One change to a material of the avatar: another texture, a colour, a layer on top.
struct MaterialCustomItem {
  std::string operation;  // "BlendLayer", "Tex" or "Color"
  std::string matName;    // the material
  std::string type;       // of the value: "Texture", "Color", "Int", "Float" or nothing
  std::string target;     // the path of a node in the material; its last name counts: ".Skin_Color"
  std::string parameter;  // of that node: "filename", "color", "opacity", ...
  std::string value;      // a texture's name, or numbers separated by commas
  std::string shaderName;
  Color color_val{0, 0, 0, 0};
  Vec3 vec3_val;
  Vec4 vec4_val;
  Vec2 vec2_val;
  int int_val = 0;
  Vec2 uvTiling{1, 1}, uvOffset;  // of a layer
  float uvRotDeg = 0;

  std::string ToString() const;
};

}  // namespace Tovani::Ozu
