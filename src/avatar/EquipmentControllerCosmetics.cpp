// Make-up, tattoos, colours and shapes: what changes the figure herself.
#include "avatar/AssetOzuManager.h"
#include "avatar/EquipmentController.h"
#include "base/Contains.h"
#include "base/Json.h"
#include "base/Parse.h"
#include "data/db/Item.h"
#include "data/db/Product.h"

using namespace Tovani::Ozu;

namespace {

// By their names. Tables may have them in quotes; what is no number is left out.
MapIgnoringCase<float> NumbersOf(const Tovani::KIV::DB::Product& product) {
  const JsonText data(product.Item()->JsonData.value_or(""));
  if (data.Root().Kind() != JsonKind::Object) throw std::runtime_error(Format("The data of item {0} is no JSON object", product.ItemId));
  MapIgnoringCase<float> numbers;
  for (const auto& [name, value] : data.Root().Members()) {
    std::optional<float> number;
    std::string quoted;
    if (!value.Read(number) && value.Read(quoted)) number = ParseFloat(quoted);
    if (number) numbers.Set(std::string(name), *number);
  }
  return numbers;
}

}  // namespace

void EquipmentController::EquipCosmetics(Equipment& equipment) {
  const auto package = AssetOzuManager::Instance()->GetOzu(equipment.Product->Item()->OzuFileName(),
                                                           [](const std::string& name) { LogError("Error loading: " + name); });
  if (!package->MaterialCustomizer || package->MaterialCustomizer->IsEmpty()) return;
  equipment.materialCustomizer = package->MaterialCustomizer->Clone();
  equipment.materialCustomizer->DecompressedTextures = package->DecompressedTextures;
  CharacterComponent->ApplyMaterialCustomizer(equipment.materialCustomizer);
}

void EquipmentController::UnequipCosmetics(Equipment& equipment) {
  if (const auto customizer = std::exchange(equipment.materialCustomizer, nullptr))
    CharacterComponent->UnapplyMaterialCustomizer(customizer);
}

void EquipmentController::ReloadJsonItems() {
  Colors colors;
  const Tovani::KIV::DB::Product* faceShape = nullptr;
  for (const auto& [id, equipment] : equipList_) {
    const auto& product = *equipment->Product;
    if (product.ProductType() != Tovani::KIV::DB::ProductType::Json) continue;
    if (product.Item()->JsonType == "face_shape") faceShape = &product;
    else TakeColor(product, colors);
  }
  ApplyFaceShape(faceShape);
  if (colors != colors_) ApplyColors(std::move(colors));
}

void EquipmentController::ApplyFaceShape(const Tovani::KIV::DB::Product* product) {
  const int id = product ? product->ItemId : 0;
  if (faceShapeId_ == id) return;
  CharacterComponent->ApplyFaceShape(product ? NumbersOf(*product) : MapIgnoringCase<float>());
  faceShapeId_ = id;
}

void EquipmentController::TakeColor(const Tovani::KIV::DB::Product& product, Colors& colors) {
  const std::string type = product.Item()->JsonType.value_or("");
  constexpr std::string_view types[] = {"eyebrow_color", "eye_color", "eyelash_color", "lip_color", "skin_color"};
  if (!Contains(types, type)) return;
  const auto numbers = NumbersOf(product);
  const float *r = numbers.Find("r"), *g = numbers.Find("g"), *b = numbers.Find("b");
  if (r && g && b) colors[type] = {*r, *g, *b};
  else LogWarning(Format("itemId: {0}", product.ItemId));
}

void EquipmentController::ApplyColors(Colors colors) {
  if (colorCustomizer_) CharacterComponent->UnapplyMaterialCustomizer(colorCustomizer_);
  colorCustomizer_ = std::make_shared<MaterialCustomizer>();
  colorCustomizer_->AssetId = "MaterialCustomizer for " + CharacterComponent->Name();
  for (const auto& [type, color] : colors) colorCustomizer_->AddColor(type, color.r, color.g, color.b, 1);
  CharacterComponent->ApplyMaterialCustomizer(colorCustomizer_);
  colors_ = std::move(colors);
}
