#include "avatar/EquipmentController.h"

#include "avatar/AssetOzuManager.h"
#include "avatar/components/MaterialComponent.h"
#include "avatar/import/OzuLoader.h"
#include "base/Contains.h"
#include "data/AppDataService.h"
#include "data/db/AppLibrary3dLayerConflicts.h"
#include "data/db/Category.h"
#include "data/db/Item.h"
#include "data/db/Product.h"
#include "shell/ServiceManager.h"

using namespace Tovani::Ozu;
using Tovani::KIV::DB::Category;
using Tovani::KIV::DB::ProductType;

namespace {

// They change her skin; everything else hangs on her.
bool IsPaint(const Tovani::KIV::DB::Product& product) {
  return Contains({Category::MakeUpSetId, Category::LensColorId, Category::FaceSkinMakeup, Category::Blush, Category::Eyeshadow,
                   Category::Eyebrows, Category::Lips, Category::FacialFeatures, Category::FacialDeco, Category::Eyelashes,
                   Category::HeadSkin, Category::SkinTone, Category::SkinType, Category::BodyTexture, Category::Tattoo},
                  product.CategoryId);
}

void UseHairShader(const OzuRootComponent& hair) {
  const Shader* shader = OzuLoader::GetOrCreateShader(OzuLoader::DefaultHairShader);
  if (!shader) return;
  for (const auto& material : hair.Materials) material->Shader = shader;
}

}  // namespace

void EquipmentController::SetQuality(EquipmentQualityEnum quality) {
  using enum ShaderBinaryBlend::Quality;
  switch (quality) {
    case EquipmentQualityEnum::DRESSUP:
    case EquipmentQualityEnum::DIALOG: EquipmentQualityStruct = {.Quality = R512}; break;
    case EquipmentQualityEnum::BOUTIQUE:
      EquipmentQualityStruct = {.Quality = R64, .MaxTextureResolution = 128, .MaxMipLevel = 6};
      break;
    case EquipmentQualityEnum::NONE: EquipmentQualityStruct = {.Quality = R64}; break;
  }
}

// What she wears

void EquipmentController::EquipItem(const Product& product) {
  const bool isEquipment = !Contains({Category::PoseId, Category::Expression, Category::MakeUpSetId}, product->CategoryId);
  if (!isEquipment || !CharacterComponent || IsEquipped(product)) return;
  if (!product->Item()) return LogError(Format("Product {0} has no item and can't be worn", product->ProductId));
  const auto equipment = equipList_.Add(product->ProductId, std::make_shared<Equipment>(Equipment{product, nullptr, nullptr}));
  if (product->ProductType() != ProductType::Ozu) return;
  if (IsPaint(*product)) EquipCosmetics(*equipment);
  else EquipAsset(*equipment), EquippedAsset.Emit(*equipment);
}

void EquipmentController::EquipAllItems(const std::vector<Product>& products) {
  Safely("putting on an outfit", [&] {
    for (const Product& product : products) EquipItem(product);
  });
}

void EquipmentController::UnequipItem(const Product& product) {
  const auto* known = equipList_.Find(product->ProductId);
  if (!known) return;
  const auto equipment = *known;
  equipList_.Remove(product->ProductId);
  UnequipAsset(*equipment);
  UnequipCosmetics(*equipment);
  if (product->ProductType() == ProductType::Ozu && !IsPaint(*product)) UnequippedAsset.Emit(*equipment);
}

void EquipmentController::UnequipItems(const std::vector<Product>& products) {
  for (const Product& product : products) UnequipItem(product);
}

void EquipmentController::ShowChanges() {
  if (!CharacterComponent) return;
  CharacterComponent->HideCoveredSkin();
  AdjustHeelHeight();
  ReloadJsonItems();
  const QualityStruct& quality = EquipmentQualityStruct;
  CharacterComponent->RefreshMaterial(CosmeticPart::All, quality.Compressed, quality.Quality, quality.Colorbits, quality.TextureFormat);
}

// Others may wear the same, and its textures go with the last of them.
void EquipmentController::OnDestroyed() {
  const auto packages = AssetOzuManager::Instance();
  for (const auto& [id, equipment] : equipList_)
    if (packages) packages->DespawnAsset(equipment->ozuRootComponent);
}

bool EquipmentController::IsEquipped(const Product& product) const { return equipList_.Contains(product->ProductId); }

std::vector<EquipmentController::Product> EquipmentController::GetEquippedItems() const {
  std::vector<Product> products;
  for (const auto& [id, equipment] : equipList_) products.push_back(equipment->Product);
  return products;
}

std::vector<std::shared_ptr<EquipmentController::Equipment>> EquipmentController::GetEquippedItemsObjects() const {
  std::vector<std::shared_ptr<Equipment>> all;
  for (const auto& [id, equipment] : equipList_) all.push_back(equipment);
  return all;
}

// Things that hang on her

void EquipmentController::EquipAsset(Equipment& equipment) {
  const auto& item = *equipment.Product->Item();
  const auto asset = AssetOzuManager::Instance()->SpawnAsset(
      item.OzuFileName(), [](const std::string& name) { LogError("Error loading: " + name); }, EquipmentQualityStruct.MaxMipLevel,
      EquipmentQualityStruct.MaxTextureResolution);
  if (!asset) return;
  equipment.ozuRootComponent = asset;
  CharacterComponent->Apply(asset, item.RenderQueue);
  asset->Owner().SetLayerOfTree(Owner().Layer());
  asset->Owner().SetActive(true);
  for (const auto& material : asset->MaterialComponents) material->SetRenderQueueOffset(item.RenderQueue + material->RenderQueue);
  if (equipment.Product->CategoryId == Category::HairStyles) UseHairShader(*asset);
}

void EquipmentController::UnequipAsset(Equipment& equipment) {
  if (!equipment.ozuRootComponent) return;
  RemoveAssetAnimation(equipment);
  CharacterComponent->Unapply(equipment.ozuRootComponent);
  AssetOzuManager::Instance()->DespawnAsset(equipment.ozuRootComponent);
  equipment.ozuRootComponent = nullptr;
}

void EquipmentController::AdjustHeelHeight() {
  float heel = 0, shoe = 0;
  for (const auto& [id, equipment] : equipList_) {
    shoe = std::max(shoe, equipment->Product->Item()->ShoeHeight());
    if (const auto& asset = equipment->ozuRootComponent) {
      shoe = std::max(shoe, asset->ShoeHeight);
      heel = std::max(heel, asset->HeelHeight);
    }
  }
  CharacterComponent->SetShoesParameters(heel, shoe);
}

const std::vector<int>& EquipmentController::DisplacedLayers(int layerId) {
  const auto [known, isNew] = displacedLayers_.try_emplace(layerId);
  if (isNew)
    for (const auto& row : Service<AppDataService>()->GetAppLibrary3DLayerConflict({layerId}))
      known->second.push_back(row->AppLibrary3dLayer2Id);
  return known->second;
}
