#include "avatar/EquipmentController.h"

#include "avatar/AssetOzuManager.h"
#include "avatar/components/MaterialComponent.h"
#include "avatar/import/OzuLoader.h"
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

bool Contains(std::initializer_list<int> ids, int id) { return std::ranges::find(ids, id) != ids.end(); }

// Tattoos lie where their layers say.
CosmeticPart PartOfTattoo(const std::vector<int>& layers) {
  for (const int layer : layers) {
    if (Contains({105, 110, 112, 114, 115, 116, 117, 122, 123, 126, 127, 128, 129, 130, 133, 62, 63}, layer))
      return CosmeticPart::UpperLimbs;
    if (Contains({113, 120, 124, 125, 65, 64, 1}, layer)) return CosmeticPart::LowerLimbs;
  }
  return CosmeticPart::FullBody;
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

CosmeticPart EquipmentController::GetCosmeticPart(const Tovani::KIV::DB::Product& product) {
  switch (product.CategoryId) {
    case Category::MakeUpSetId: case Category::LensColorId: case Category::FaceSkinMakeup: case Category::Blush:
    case Category::Eyeshadow: case Category::Eyebrows: case Category::Lips: case Category::FacialFeatures:
    case Category::FacialDeco: case Category::Eyelashes: case Category::HeadSkin: return CosmeticPart::Head;
    case Category::SkinTone: return CosmeticPart::All;
    case Category::SkinType: case Category::BodyTexture: return CosmeticPart::FullBody;
    case Category::Tattoo: return PartOfTattoo(product.Item()->GetConflictLayerIds());
    default: return CosmeticPart::None;
  }
}

// What she wears

CosmeticPart EquipmentController::Change(Equipment& equipment, void (EquipmentController::*asset)(Equipment&),
                                         CosmeticPart (EquipmentController::*cosmetics)(Equipment&)) {
  const CosmeticPart part = GetCosmeticPart(*equipment.Product);
  if (equipment.Product->ProductType() != ProductType::Ozu) return part;
  if (part == CosmeticPart::None) return (this->*asset)(equipment), part;
  const CosmeticPart named = (this->*cosmetics)(equipment);
  return named == CosmeticPart::None ? part : named;
}

CosmeticPart EquipmentController::EquipItem(const Product& product) {
  const bool isEquipment = !Contains({Category::PoseId, Category::Expression, Category::MakeUpSetId}, product->CategoryId);
  if (!isEquipment || !CharacterComponent || IsEquipped(product)) return CosmeticPart::None;
  if (!product->Item()) {
    LogError(Format("Product {0} has no item and can't be worn", product->ProductId));
    return CosmeticPart::None;
  }
  const auto equipment = equipList_.Add(product->ProductId, std::make_shared<Equipment>(Equipment{product, nullptr, nullptr}));
  return Change(*equipment, &EquipmentController::EquipAsset, &EquipmentController::EquipCosmetics);
}

CosmeticPart EquipmentController::EquipAllItems(const std::vector<Product>& products) {
  CosmeticPart parts = CosmeticPart::None;
  Safely("putting on an outfit", [&] {
    for (const Product& product : products) parts = parts | EquipItem(product);
  });
  return parts;
}

CosmeticPart EquipmentController::UnequipItem(const Product& product) {
  const auto* known = equipList_.Find(product->ProductId);
  if (!known) return CosmeticPart::None;
  const auto equipment = *known;
  equipList_.Remove(product->ProductId);
  return Change(*equipment, &EquipmentController::UnequipAsset, &EquipmentController::UnequipCosmetics);
}

CosmeticPart EquipmentController::UnequipItems(const std::vector<Product>& products) {
  CosmeticPart parts = CosmeticPart::None;
  for (const Product& product : products) parts = parts | UnequipItem(product);
  return parts;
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
  CharacterComponent->Apply(asset);
  asset->Owner().SetLayerOfTree(Owner().Layer());
  asset->Owner().SetActive(true);
  for (const auto& material : asset->MaterialComponents) material->SetRenderQueueOffset(item.RenderQueue + material->RenderQueue);
  if (equipment.Product->CategoryId == Category::HairStyles) UseHairShader(*asset);
  isHiddenSkinOld_ = true;
}

void EquipmentController::UnequipAsset(Equipment& equipment) {
  if (!equipment.ozuRootComponent) return;
  RemoveAssetAnimation(equipment);
  CharacterComponent->Unapply(equipment.ozuRootComponent);
  AssetOzuManager::Instance()->DespawnAsset(equipment.ozuRootComponent);
  equipment.ozuRootComponent = nullptr;
  isHiddenSkinOld_ = true;
}

// Once a frame, however many things were put on and taken off.
void EquipmentController::OnLateFrame() {
  if (std::exchange(isHiddenSkinOld_, false)) HideCoveredSkin();
}

// From the outermost thing inwards: each hides what lies below it, and draws in what is wider. Her skin lies below all.
void EquipmentController::HideCoveredSkin() {
  std::multimap<int, Ref<OzuRootComponent>, std::greater<>> byQueue;
  for (const auto& [id, equipment] : equipList_)
    if (equipment->ozuRootComponent) byQueue.emplace(equipment->Product->Item()->RenderQueue, equipment->ozuRootComponent);
  CoveredPoints covered;
  Outline outer;
  for (auto first = byQueue.begin(); first != byQueue.end();) {
    const auto end = byQueue.upper_bound(first->first);
    for (auto at = first; at != end; ++at) at->second->HideCovered(covered), at->second->FitInto(outer);
    for (; first != end; ++first) covered |= first->second->Covers, outer = first->second->Outline.Under(outer);
  }
  for (const auto& skin : {CharacterComponent->Body(), CharacterComponent->Head()})
    if (skin) skin->HideCovered(covered);
}

void EquipmentController::AdjustHeelHeight() {
  if (!CharacterComponent) return;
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
