#include "formats/kru/FileNameExtensionMethods.h"

#include <algorithm>
#include <span>

#include "base/NameOf.h"

namespace Tovani::Kru::FileNameExtensionMethods {

namespace {

constexpr std::string_view imageExtensions[] = {".astc", ".pvr", ".png", ".jpg"};
constexpr std::string_view subImageExtensions[] = {".etc1", ".etc2"};
constexpr std::string_view definitionFileExtensions[] = {".fop", ".sip", ".sgp", ".act", ".ita", ".cos"};
constexpr std::string_view materialDefinitionFileExtensions[] = {".mtl"};

std::string_view ExtensionOf(std::string_view name) {
  const std::size_t dot = name.find_last_of("./");
  if (dot == std::string_view::npos || name[dot] == '/' || dot + 1 == name.size()) return {};
  return name.substr(dot);
}

bool HasOneOf(std::span<const std::string_view> extensions, std::string_view name) {
  const std::string_view extension = ExtensionOf(name);
  return std::ranges::any_of(extensions, [&](auto known) { return names::EqualIgnoringCase(known, extension); });
}

std::string_view Without(std::span<const std::string_view> extensions, std::string_view name) {
  return HasOneOf(extensions, name) ? name.substr(0, name.size() - ExtensionOf(name).size()) : name;
}

}  // namespace

bool HasImageExtension(std::string_view name) { return HasOneOf(imageExtensions, name); }
bool HasDefinitionFileExtension(std::string_view name) { return HasOneOf(definitionFileExtensions, name); }
bool HasMaterialDefinitionFileExtension(std::string_view name) { return HasOneOf(materialDefinitionFileExtensions, name); }

std::string GetPathWithoutImageExtension(std::string_view name) {
  return std::string(Without(subImageExtensions, Without(imageExtensions, name)));
}

}  // namespace Tovani::Kru::FileNameExtensionMethods
