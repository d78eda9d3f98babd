#include "ItemImporter.h"

#include <algorithm>

#include "base/Contains.h"
#include "base/Format.h"
#include "base/Log.h"
#include "formats/ozu/AssetTypes.h"

using Tovani::KIV::DB::Item;
using Tovani::Ozu::AssetType, Tovani::Ozu::JsonType;

namespace {

bool IsOneOf(const std::optional<std::string>& text, auto& known) { return text && Contains(known, *text); }

}  // namespace

ItemImporter::ItemImporter(const std::string& csvFilename, ItemLayers layers)
    : TableImporter(csvFilename, {.WholeNumbersOnly = true,
                                  .Headers = {{"AppLibrary3DAssetId", "AppLibrary3dAssetId"},
                                              {"AppLibrary3DTextureId", "AppLibrary3dTextureId"},
                                              {"AppLibrary3DTemplateId", "AppLibrary3dTemplateId"}}}),
      layers_(std::move(layers)) {}

void ItemImporter::Import() {
  TableImporter::Import();
  std::string categories;
  for (const int category : withoutQueue_) categories += (categories.empty() ? "" : ",") + std::to_string(category);
  if (!categories.empty()) LogWarning("Cat: " + categories + " have no render queue. Please check");
}

void ItemImporter::Complete(Item& item) {
  Validate(item);
  if (item.JsonData) std::ranges::replace(*item.JsonData, '\\', '"');
  SetItemLayers(item);
}

void ItemImporter::Validate(const Item& item) const {
  if (!IsOneOf(item.JsonType, JsonType::AllTypes)) Fail("JsonType", Format("Invalid JsonType = {0}", item.JsonType.value_or("")));
  if (!IsOneOf(item.AssetType, AssetType::AllTypes)) Fail("AssetType", Format("Invalid AssetType = {0}", item.AssetType.value_or("")));
  if (item.AssetType == "ozu" && item.AppLibrary3DAssetId == 0)
    Fail("AppLibrary3dAssetId", "AppLibrary3DAssetId(OzuAssetId) can't be 0 if AssetType = ozu");
  if (item.AssetType == "json" && (item.JsonType == "none" || item.JsonData.value_or("").empty()))
    Fail("JsonData", "JsonType can't be none or empty and JsonData can't be empty if AssetType = json");
}

// The texture's layers count before the shape's; the shape's first layer says when the item is drawn.
void ItemImporter::SetItemLayers(Item& item) {
  const auto texture = layers_.OfTexture.find(item.AppLibrary3DTextureId), shape = layers_.OfTemplate.find(item.AppLibrary3DTemplateId);
  const bool hasShape = shape != layers_.OfTemplate.end();
  if (texture != layers_.OfTexture.end() || hasShape) {
    const std::vector<int>& layers = texture != layers_.OfTexture.end() ? texture->second : shape->second;
    int* places[] = {&item.ConflictLayerId1, &item.ConflictLayerId2, &item.ConflictLayerId3, &item.ConflictLayerId4};
    for (std::size_t i = 0; i < std::min(layers.size(), std::size(places)); ++i) *places[i] = layers[i];
  }
  const auto queue = layers_.RenderQueues.find(hasShape && !shape->second.empty() ? shape->second.front() : 0);
  if (queue != layers_.RenderQueues.end()) item.RenderQueue = queue->second;
  else if (!Contains(withoutQueue_, item.CategoryId)) withoutQueue_.push_back(item.CategoryId);
}
