#pragma once
#include <optional>
#include <string>
#include <vector>

namespace Tovani::CharacterSystem {

// What the avatar has to know of something that it wears: a shape with its texture, or a setting of the face as JSON.
class IEquipableAsset {
 public:
  virtual ~IEquipableAsset() = default;

  std::optional<std::string> AssetType;  // "ozu" or "json"
  std::optional<std::string> JsonData;
  std::optional<std::string> JsonType;
  int AppLibraryJsonAssetId = 0;
  int AppLibrary3DAssetId = 0;
  int AppLibrary3DTextureId = 0;
  int AppLibrary3DTemplateId = 0;

  bool IsOzuAsset() const { return AssetType == "ozu"; }
  bool IsJsonAsset() const { return AssetType == "json"; }

  // The layers that can't be worn together with it.
  virtual const std::vector<int>& GetConflictLayerIds() const = 0;
  virtual std::vector<int> GetConflictedLayerIds() const = 0;
};

}  // namespace Tovani::CharacterSystem
