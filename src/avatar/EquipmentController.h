#pragma once
#include <map>
#include <unordered_map>

#include "avatar/CharacterComponent.h"
#include "base/OrderedMap.h"
#include "formats/ozu/OzuBundle.h"

namespace Tovani::KIV::DB {

class Product;

// One product that a figure wears.
struct Equipment {
  std::shared_ptr<DB::Product> Product;
  Ref<Ozu::OzuRootComponent> ozuRootComponent;                 // what hangs on her, when it is a thing
  std::shared_ptr<Ozu::MaterialCustomizer> materialCustomizer;  // what changes her skin, when it is make-up or a tattoo
};

}  // namespace Tovani::KIV::DB

// Holds what one figure wears and shows it on her. It knows of no conflicts, loads no files and keeps no history. Poses and
// expressions are no equipment.
class EquipmentController : public Component {
 public:
  using CosmeticPart = Tovani::Ozu::CosmeticPart;
  using Equipment = Tovani::KIV::DB::Equipment;
  using Product = std::shared_ptr<Tovani::KIV::DB::Product>;

  // How fine her textures are.
  enum class EquipmentQualityEnum { DRESSUP, BOUTIQUE, DIALOG, NONE };
  struct QualityStruct {
    bool Compressed = false;
    ShaderBinaryBlend::Quality Quality = ShaderBinaryBlend::Quality::R512;
    ShaderBinaryBlend::Colorbits Colorbits = ShaderBinaryBlend::Colorbits::RGB565;
    ::TextureFormat TextureFormat = ::TextureFormat::RGB565;
    int MaxTextureResolution = 0;
    int MaxMipLevel = 0;
  };
  QualityStruct EquipmentQualityStruct;
  void SetQuality(EquipmentQualityEnum quality);  // for what is put on from then on

  Ref<::CharacterComponent> CharacterComponent;  // without one nothing can be worn

  // These return the parts of her skin that a RefreshMaterials() has to show; JSON products also need a ReloadJsonItems().
  CosmeticPart EquipItem(const Product& product);  // nothing when she wears it already
  CosmeticPart EquipAllItems(const std::vector<Product>& products);  // up to the first that fails, which is logged
  CosmeticPart UnequipItem(const Product& product);
  CosmeticPart UnequipItems(const std::vector<Product>& products);

  bool IsEquipped(const Product& product) const;
  std::vector<Product> GetEquippedItems() const;  // in the order in which they were put on
  std::vector<std::shared_ptr<Equipment>> GetEquippedItemsObjects() const;
  static CosmeticPart GetCosmeticPart(const Tovani::KIV::DB::Product& product);  // None for what hangs on her

  // Colours and the shape of the face: what no worn product sets is as she was made. Throws when a product's data is no JSON.
  void ReloadJsonItems(CosmeticPart part);
  void RefreshMaterials(CosmeticPart part);
  void AdjustHeelHeight();

  // Movements that come with worn things; after her pose has begun.
  void PlayAssetAnimations();

  const std::vector<int>& DisplacedLayers(int layerId);  // that can't be worn below that one; read once

  void OnLateFrame() override;

 private:
  using Colors = std::map<std::string, Color>;  // by JSON type

  // Things hang on her, make-up changes her skin, and JSON products wait for the next reload.
  CosmeticPart Change(Equipment& equipment, void (EquipmentController::*asset)(Equipment&),
                      CosmeticPart (EquipmentController::*cosmetics)(Equipment&));
  void EquipAsset(Equipment& equipment);
  void UnequipAsset(Equipment& equipment);
  CosmeticPart EquipCosmetics(Equipment& equipment);
  CosmeticPart UnequipCosmetics(Equipment& equipment);
  void ApplyFaceShape(const Tovani::KIV::DB::Product* product);  // none takes it back
  void TakeColor(const Tovani::KIV::DB::Product& product, Colors& colors);
  void ApplyColors(Colors colors);
  void HideCoveredSkin();
  void PlayAssetAnimation(const Equipment& equipment);
  void RemoveAssetAnimation(const Equipment& equipment);

  OrderedMap<int, std::shared_ptr<Equipment>> equipList_;  // by product
  Colors colors_;                                          // that she shows
  std::shared_ptr<Tovani::Ozu::MaterialCustomizer> colorCustomizer_;
  int faceShapeId_ = 0;  // the item's
  bool isHiddenSkinOld_ = false;
  std::unordered_map<int, std::vector<int>> displacedLayers_;
};
