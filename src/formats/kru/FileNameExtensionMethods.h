#pragma once
#include <string>
#include <string_view>

// What a file of an avatar asset is, told from its name, and the name under which a texture is known.
namespace Tovani::Kru::FileNameExtensionMethods {

bool HasImageExtension(std::string_view name);
bool HasDefinitionFileExtension(std::string_view name);
bool HasMaterialDefinitionFileExtension(std::string_view name);

// "Textures/Hair.etc1.PVR" is the texture "Textures/Hair".
std::string GetPathWithoutImageExtension(std::string_view name);

}  // namespace Tovani::Kru::FileNameExtensionMethods
