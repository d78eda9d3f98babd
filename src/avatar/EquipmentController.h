#pragma once
#include <map>
#include <unordered_map>

#include "avatar/CharacterComponent.h"
#include "base/OrderedMap.h"
#include "base/Signal.h"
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
// expressions are no equipment. After a change of clothes comes one ShowChanges().
class EquipmentController : public Component {
 public:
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
  Signal<const Equipment&> EquippedAsset, UnequippedAsset;  // of what hangs on her, even when its package isn't there

  void EquipItem(const Product& product);  // nothing when she wears it already
  void EquipAllItems(const std::vector<Product>& products);  // up to the first that fails, which is logged
  void UnequipItem(const Product& product);
  void UnequipItems(const std::vector<Product>& products);
  void ShowChanges();  // on her skin, in her colours and on her heels. Throws when a product's data is no JSON.

  bool IsEquipped(const Product& product) const;
  std::vector<Product> GetEquippedItems() const;  // in the order in which they were put on
  std::vector<std::shared_ptr<Equipment>> GetEquippedItemsObjects() const;

  // Movements that come with worn things; after her pose has begun.
  void PlayAssetAnimations();

  const std::vector<int>& DisplacedLayers(int layerId);  // that can't be worn below that one; read once

  void OnDestroyed() override;

 private:
  using Colors = std::map<std::string, Color>;  // by JSON type

  void EquipAsset(Equipment& equipment);  // what hangs on her
  void UnequipAsset(Equipment& equipment);
  void EquipCosmetics(Equipment& equipment);  // what changes her skin
  void UnequipCosmetics(Equipment& equipment);
  void ReloadJsonItems();  // colours and the shape of the face: what no worn product sets is as she was made
  void AdjustHeelHeight();
  void ApplyFaceShape(const Tovani::KIV::DB::Product* product);  // none takes it back
  void TakeColor(const Tovani::KIV::DB::Product& product, Colors& colors);
  void ApplyColors(Colors colors);
  void PlayAssetAnimation(const Equipment& equipment);
  void RemoveAssetAnimation(const Equipment& equipment);

  OrderedMap<int, std::shared_ptr<Equipment>> equipList_;  // by product
  Colors colors_;                                          // that she shows
  std::shared_ptr<Tovani::Ozu::MaterialCustomizer> colorCustomizer_;
  int faceShapeId_ = 0;  // the item's
  std::unordered_map<int, std::vector<int>> displacedLayers_;
};
