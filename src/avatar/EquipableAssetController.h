#pragma once
#include <filesystem>
#include <memory>
#include <span>
#include <variant>

#include "avatar/IEquipableAsset.h"
#include "base/OrderedMap.h"

namespace Tovani::CharacterSystem {

// Works out what one avatar wears, without anything that can be seen. What is put on displaces what lies in its way, and default
// assets come back where there is room; whoever has the avatar does as the changes say.
class EquipableAssetController {
 public:
  using Asset = std::shared_ptr<const IEquipableAsset>;
  using Assets = std::vector<Asset>;
  using Layer = std::variant<int, std::string>;  // of a shape, or the type of a setting

  struct AssetChanges {
    Assets AssetsToEquip, AssetsNoChange, AssetsToRemove;
  };
  struct LayerConflict {
    int AppLibrary3DLayer1Id = 0, AppLibrary3DLayer2Id = 0;  // an asset on the first one clears the second
  };

  EquipableAssetController() = default;  // assets know themselves what they clear
  explicit EquipableAssetController(std::vector<LayerConflict> conflicts) : conflicts_(std::move(conflicts)) {}

  Assets PrimaryDefaultAssets, SecondaryDefaultAssets;  // the secondary ones come first; count from the next change on

  // Each answers with what changes. None among the assets counts for nothing.
  AssetChanges AddAssets(const Assets& assets);
  AssetChanges RemoveAssets(const Assets& assets);
  AssetChanges SetEquippedAssets(const Assets& assets);    // says nothing of what was worn before
  AssetChanges ResetEquippedAssets(const Assets& assets);  // exactly these, whatever lies in whose way

  Assets LastSetAssets, LastAddAssets, LastRemoveAssets;   // of the last change, for people who look for a mistake

  const Assets& EquippedAssets() const { return equipped_; }
  const OrderedMap<Layer, Asset>& LayerAssets() const { return layers_; }  // what lies on each layer that is taken
  Asset GetAssetAtLayer(const Layer& layer) const;  // none when it is free
  bool IsLayerUsed(std::span<const Layer> layers) const;       // all of them, each named once
  bool IsLayerAvailable(std::span<const Layer> layers) const;  // all of them
  void Save(const std::filesystem::path& path) const;  // as JSON, for people who look for a mistake

 private:
  static std::vector<Layer> LayersOf(const IEquipableAsset& asset);
  std::vector<Layer> ClearedBy(const IEquipableAsset& asset) const;
  bool IsWorn(const Asset& asset) const;
  void Add(const Asset& asset);
  void Remove(const Asset& asset);
  void AddDefaults(const Assets& defaults);
  AssetChanges Finish();

  std::optional<std::vector<LayerConflict>> conflicts_;
  Assets equipped_;
  OrderedMap<Layer, Asset> layers_;  // that are taken
  AssetChanges changes_;
  bool takesAll_ = false;
};

}  // namespace Tovani::CharacterSystem
