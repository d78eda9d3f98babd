#pragma once
#include <string>

#include "engine/data/Shader.h"

namespace Tovani::Ozu {

// Which shaders the avatar's materials get. Another name counts from the next import on.
class OzuLoader {
 public:
  static inline std::string DefaultShader = "Pellida/Surface/Transparent/Cutout/Diffuse ThreePass";
  static inline std::string DefaultHairShader = "Vazorez/Hair Shader";
  static inline std::string DefaultFaceShader = "Pellida/Surface/Face";
  static inline std::string DefaultUpperLimbsShader = "Pellida/Surface/Skin";
  static inline std::string DefaultLowerLimbsShader = "Pellida/Surface/Skin";
  static inline std::string DefaultSkinShader = "Pellida/Surface/Skin";
  static inline std::string DefaultEyeShader = "Pellida/Surface/Eye";
  static inline std::string DefaultEyeLensShader;
  static inline std::string DefaultEyeLashShader = "Pellida/Surface/EyeLash";

  static const Shader* GetOrCreateShader(const std::string& name) { return Shader::Find(name); }  // null when there is none of that name
};

}  // namespace Tovani::Ozu
