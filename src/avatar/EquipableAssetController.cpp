#include "avatar/EquipableAssetController.h"

#include <algorithm>
#include <map>
#include <set>

#include "base/Format.h"
#include "base/Json.h"
#include "base/io/WholeFile.h"

namespace Tovani::CharacterSystem {

namespace {

using Asset = EquipableAssetController::Asset;
using Assets = EquipableAssetController::Assets;

bool IsSame(const Asset& a, const Asset& b) {
  return a->AssetType == b->AssetType && a->AppLibrary3DAssetId == b->AppLibrary3DAssetId &&
         a->AppLibraryJsonAssetId == b->AppLibraryJsonAssetId;
}

bool Contains(const Assets& assets, const Asset& asset) {
  return std::ranges::any_of(assets, [&](const Asset& one) { return IsSame(one, asset); });
}

std::string NameOf(const Asset& asset) {
  return Format("{0}#{1}", asset->AssetType.value_or(""), asset->IsOzuAsset() ? asset->AppLibrary3DAssetId : asset->AppLibraryJsonAssetId);
}

std::vector<std::string> NamesOf(const Assets& assets) {
  std::vector<std::string> names;
  for (const Asset& asset : assets) names.push_back(NameOf(asset));
  return names;
}

}  // namespace

// Layers

std::vector<EquipableAssetController::Layer> EquipableAssetController::LayersOf(const IEquipableAsset& asset) {
  if (asset.IsJsonAsset()) return {asset.JsonType.value_or("")};
  if (!asset.IsOzuAsset()) return {};
  return {asset.GetConflictLayerIds().begin(), asset.GetConflictLayerIds().end()};
}

std::vector<EquipableAssetController::Layer> EquipableAssetController::ClearedBy(const IEquipableAsset& asset) const {
  if (asset.IsJsonAsset()) return LayersOf(asset);
  std::vector<Layer> cleared;
  if (!conflicts_) {
    for (const int layer : asset.GetConflictedLayerIds()) cleared.emplace_back(layer);
    return cleared;
  }
  for (const int layer : asset.GetConflictLayerIds())
    for (const LayerConflict& conflict : *conflicts_)
      if (conflict.AppLibrary3DLayer1Id == layer) cleared.emplace_back(conflict.AppLibrary3DLayer2Id);
  return cleared;
}

EquipableAssetController::Asset EquipableAssetController::GetAssetAtLayer(const Layer& layer) const {
  const Asset* asset = layers_.Find(layer);
  return asset ? *asset : nullptr;
}

bool EquipableAssetController::IsLayerUsed(std::span<const Layer> layers) const {
  const std::set<Layer> distinct(layers.begin(), layers.end());
  return distinct.size() == layers.size() && std::ranges::all_of(distinct, [this](const Layer& layer) { return layers_.Contains(layer); });
}

bool EquipableAssetController::IsLayerAvailable(std::span<const Layer> layers) const {
  return std::ranges::none_of(layers, [this](const Layer& layer) { return layers_.Contains(layer); });
}

// What takes no layer can only be found among all.
bool EquipableAssetController::IsWorn(const Asset& asset) const {
  if (LayersOf(*asset).empty()) return Contains(equipped_, asset) || Contains(changes_.AssetsToEquip, asset);
  return std::ranges::any_of(layers_, [&](const auto& entry) { return IsSame(entry.second, asset); });
}

// Changes

void EquipableAssetController::Add(const Asset& asset) {
  if (!asset || !(asset->IsOzuAsset() || asset->IsJsonAsset()) || IsWorn(asset)) return;
  if (!takesAll_)
    for (const Layer& layer : ClearedBy(*asset)) Remove(GetAssetAtLayer(layer));
  for (const Layer& layer : LayersOf(*asset)) layers_.Set(layer, asset);
  changes_.AssetsToEquip.push_back(asset);
}

void EquipableAssetController::Remove(const Asset& asset) {
  if (!asset || !IsWorn(asset)) return;
  for (const Layer& layer : LayersOf(*asset)) layers_.Remove(layer);
  changes_.AssetsToRemove.push_back(asset);
}

// What this change took off stays off.
void EquipableAssetController::AddDefaults(const Assets& defaults) {
  for (const Asset& asset : defaults)
    if (!Contains(changes_.AssetsToRemove, asset) && IsLayerAvailable(ClearedBy(*asset))) Add(asset);
}

EquipableAssetController::AssetChanges EquipableAssetController::Finish() {
  if (!takesAll_) AddDefaults(SecondaryDefaultAssets), AddDefaults(PrimaryDefaultAssets);
  const auto isRemoved = [this](const Asset& asset) { return Contains(changes_.AssetsToRemove, asset); };
  std::erase_if(changes_.AssetsToEquip, isRemoved);
  std::erase_if(equipped_, isRemoved);
  changes_.AssetsNoChange = equipped_;
  equipped_.insert(equipped_.end(), changes_.AssetsToEquip.begin(), changes_.AssetsToEquip.end());
  return changes_;
}

EquipableAssetController::AssetChanges EquipableAssetController::AddAssets(const Assets& assets) {
  changes_ = {};
  for (const Asset& asset : assets) Add(asset);
  LastSetAssets = LastRemoveAssets = {};
  LastAddAssets = assets;
  return Finish();
}

EquipableAssetController::AssetChanges EquipableAssetController::RemoveAssets(const Assets& assets) {
  changes_ = {};
  for (const Asset& asset : assets) Remove(asset);
  LastSetAssets = LastAddAssets = {};
  LastRemoveAssets = assets;
  return Finish();
}

EquipableAssetController::AssetChanges EquipableAssetController::SetEquippedAssets(const Assets& assets) {
  equipped_.clear();
  layers_.Clear();
  AssetChanges changes = AddAssets(assets);
  LastSetAssets = std::exchange(LastAddAssets, {});
  return changes;
}

EquipableAssetController::AssetChanges EquipableAssetController::ResetEquippedAssets(const Assets& assets) {
  takesAll_ = true;
  AssetChanges changes = SetEquippedAssets(assets);
  takesAll_ = false;
  return changes;
}

void EquipableAssetController::Save(const std::filesystem::path& path) const {
  const std::map<std::string, std::vector<std::string>> changes{{"to_equip", NamesOf(changes_.AssetsToEquip)},
                                                                {"no_change", NamesOf(changes_.AssetsNoChange)},
                                                                {"to_remove", NamesOf(changes_.AssetsToRemove)}};
  std::map<std::string, std::string> layers;
  for (const auto& [layer, asset] : layers_) layers[std::visit([](const auto& id) { return ToText(id); }, layer)] = NameOf(asset);
  constexpr auto form = R"({"changes":{0},"equipped":{1},"layerasset":{2},"cachedlayer":{}})";
  WriteWholeFile(path, Format(form, ToJson(changes), ToJson(NamesOf(equipped_)), ToJson(layers)));
}

}  // namespace Tovani::CharacterSystem
