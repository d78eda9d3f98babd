#pragma once
#include <map>

#include "avatar/components/OzuRootComponent.h"

namespace Tovani::Kru {
class MaterialBlock;
}

namespace Tovani::Ozu {

// Makes a material as a package describes it. The name decides on the shader; the textures become the root's. Without textures
// to choose from, it takes those that the root has already.
std::shared_ptr<Material> MakeMaterial(OzuRootComponent& root, const Kru::MaterialBlock& block, const DecodedTextures* textures,
                                       const std::map<TextureFormat, std::string>& replacementShaders);

}  // namespace Tovani::Ozu
