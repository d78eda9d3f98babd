#pragma once
#include "avatar/IEquipableAsset.h"
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// The wearable thing behind a product: which files it is drawn from, what it can't be worn with, how high its heels are.
class Item : public SQLite::StrictRow<Item>, public CharacterSystem::IEquipableAsset {
 public:
  int ItemId = 0;
  std::optional<std::string> ItemName;
  int CategoryId = 0;
  int MetaCategoryId = 0;
  int ColorTagId1 = 0, ColorTagId2 = 0, ColorTagId3 = 0;
  int FeatureTagId1 = 0, FeatureTagId2 = 0, FeatureTagId3 = 0, FeatureTagId4 = 0, FeatureTagId5 = 0, FeatureTagId6 = 0;
  int RenderQueue = 0;
  int ConflictLayerId1 = 0, ConflictLayerId2 = 0, ConflictLayerId3 = 0, ConflictLayerId4 = 0;
  bool IsAwardItem = false;
  bool IsLimitedBrandItem = false;
  int BrandId = 0;
  int CollectionId = 0;
  int DealId = 0;
  int ParentCategoryId = 0;
  std::optional<std::string> ItemType;
  struct Fields : FieldList<&Item::ItemId, &Item::ItemName, &Item::CategoryId, &Item::AssetType, &Item::JsonData,
                            &Item::JsonType, &Item::AppLibraryJsonAssetId,
                            Column<"app_library_3d_asset_id">(&Item::AppLibrary3DAssetId),
                            Column<"app_library_3d_texture_id">(&Item::AppLibrary3DTextureId),
                            Column<"app_library_3d_template_id">(&Item::AppLibrary3DTemplateId), &Item::MetaCategoryId,
                            Column<"color_tag_id_1">(&Item::ColorTagId1), Column<"color_tag_id_2">(&Item::ColorTagId2),
                            Column<"color_tag_id_3">(&Item::ColorTagId3), Column<"feature_tag_id_1">(&Item::FeatureTagId1),
                            Column<"feature_tag_id_2">(&Item::FeatureTagId2), Column<"feature_tag_id_3">(&Item::FeatureTagId3),
                            Column<"feature_tag_id_4">(&Item::FeatureTagId4), Column<"feature_tag_id_5">(&Item::FeatureTagId5),
                            Column<"feature_tag_id_6">(&Item::FeatureTagId6), &Item::RenderQueue,
                            Column<"conflict_layer_id_1">(&Item::ConflictLayerId1),
                            Column<"conflict_layer_id_2">(&Item::ConflictLayerId2),
                            Column<"conflict_layer_id_3">(&Item::ConflictLayerId3),
                            Column<"conflict_layer_id_4">(&Item::ConflictLayerId4), &Item::IsAwardItem,
                            &Item::IsLimitedBrandItem, &Item::BrandId, &Item::CollectionId, &Item::DealId,
                            &Item::ParentCategoryId, &Item::ItemType> {};
  struct Indexed : FieldList<&Item::CategoryId, &Item::AssetType, &Item::JsonType, &Item::MetaCategoryId, &Item::BrandId,
                             &Item::CollectionId, &Item::DealId, &Item::ParentCategoryId> {};

  // Paths below the content root.
  std::string OzuFileName() const;  // the package with the texture, unless another one was set
  void SetOzuFileName(std::string name) { ozuFileName_ = std::move(name); }
  std::string MaterialColorHdPvretc2PackageFileName() const;
  std::string TemplatePackageFileName() const;
  std::string OzuThumbnailFileName() const;
  std::string JsonThumbnailFileName() const;
  std::string Thumbnail() const;

  int SpecificId() const { return ItemId; }
  int TypeId() const { return CategoryId; }
  int ParentTypeId() const { return ParentCategoryId; }

  const std::vector<int>& GetConflictLayerIds() const override;  // as they were at the first question
  std::vector<int> GetConflictedLayerIds() const override { return {}; }
  float ShoeHeight() const;

 private:
  std::string ozuFileName_;
  mutable std::optional<std::vector<int>> conflictLayerIds_;
};

}  // namespace Tovani::KIV::DB
