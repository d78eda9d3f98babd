#include "avatar/CharacterManager.h"

#include "avatar/AssetOzuManager.h"
#include "avatar/FloorShadow.h"
#include "avatar/IEquipmentControllerExtensions.h"
#include "avatar/components/MaterialComponent.h"
#include "avatar/components/TattooRendererComponent.h"
#include "avatar/import/OzuLoader.h"
#include "data/AppDataService.h"
#include "data/db/Animation.h"
#include "data/db/Category.h"
#include "data/db/Item.h"
#include "data/db/Product.h"
#include "engine/loop/Engine.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"

using namespace Tovani::Ozu;
using Tovani::KIV::DB::Category;
using Tovani::KIV::DB::ProductType;

namespace {

constexpr const char* MainCharacterId = "1";
constexpr Vec3 SecondPlace{0, 0, 100};   // where no other camera looks

// Of the products that have one. Colours and face shapes lie in the catalogue.
std::string FileOf(const Tovani::KIV::DB::Product& product) {
  if (product.ProductType() == ProductType::Json) return "";
  if (product.ProductType() == ProductType::Ozu) return product.Item() ? product.Item()->OzuFileName() : "";
  return product.Animation() ? AssetOzuManager::GetAnimationPath(product.Animation()->AssetLibraryAnimationId) : "";
}

// Lenses have a shader of their own.
void SetEyeShader(const CharacterComponent& character, const std::string& shaderName) {
  const Shader* shader = OzuLoader::GetOrCreateShader(shaderName);
  if (!shader || !character.Head()) return;
  for (const auto& component : character.Head()->MaterialComponents)
    if (component->Material->Name.find("eye_color") != std::string::npos) component->Material->Shader = shader;
}

std::vector<int> SavedOutfit() {
  const auto player = KnownPlayer();
  return player ? player->EquippedProducts : std::vector<int>();
}

template <class T>
T& InScene(const char* name) { return Engine::Instance().Scene().AddChild(name).Add<T>(); }

}  // namespace

void BuildAvatarScene() {
  InScene<AssetOzuManager>("AssetOzuManager");
  InScene<TattooRendererComponent>("TattooRenderer").Owner().SetTag(std::string(TattooRendererComponent::Tag));
  InScene<CharacterManager>("CharacterManager");
}

void CharacterManager::OnCreated() {
  if (!BecomeInstance()) return;
  OrthographicCameraSetup = &InScene<::OrthographicCameraSetup>("AvatarCamera");
  OrthographicCameraSetup2 = &InScene<::OrthographicCameraSetup>("AvatarCamera2");
  OrthographicCameraSetup2->Owner().SetLocalPosition(SecondPlace);
  for (const auto& rig : {OrthographicCameraSetup, OrthographicCameraSetup2}) rig->Owner().SetActive(false);
  if (!Download)
    Download = [](const std::string& name, Callback done, Progress progress) {
      const auto read = [name, done = std::move(done)](bool) { AssetOzuManager::Instance()->PreloadOzu({name}, [done](bool) { done(); }); };
      ResourcesManager::Instance()->Load(name, ResourcesManager::OnLoaded(read), std::move(progress));
    };
}

// Figures

CharacterManager::Character CharacterManager::MainCharacter() {
  if (mainCharacter_) return mainCharacter_;
  const auto outfit = Service<AppDataService>()->GetProductsByProductId(SavedOutfit());
  mainCharacter_ = GetCharacter(MainCharacterId, outfit);
  // On a machine that is new to her, it has to come first.
  const auto isWhole = [](const Product& worn) {
    const std::string file = FileOf(*worn);
    return file.empty() || AssetOzuManager::Instance()->GetOzu(file)->IsWhole();
  };
  if (!std::ranges::all_of(mainCharacter_->EquipmentController->GetEquippedItems(), isWhole)) WearProduct(outfit);
  return mainCharacter_;
}

CharacterManager::Character CharacterManager::GetCharacter(const std::string& characterId,
                                                           const std::optional<Products>& defaultItems) {
  Character& known = characters_[characterId];
  if (known && defaultItems) known->DefaultItems = *defaultItems;
  if (!known) known = Make(*OrthographicCameraSetup, characterId, defaultItems ? *defaultItems : DefaultItems());
  if (!mainCharacter_) mainCharacter_ = known;
  return known;
}

CharacterManager::Character CharacterManager::GetSecondCharacter(const std::string& characterId,
                                                                 const std::optional<Products>& defaultItems) {
  return Make(*OrthographicCameraSetup2, characterId, defaultItems ? *defaultItems : DefaultItems());
}

CharacterManager::Character CharacterManager::Make(::OrthographicCameraSetup& rig, const std::string& id, const Products& worn) {
  Object& figure = rig.CharacterRoot->AddChild(id);
  figure.SetLocalAngles({0, FacingCamera, 0});
  auto& character = kivCharacter::Create(figure, worn, EquipmentController::EquipmentQualityEnum::DRESSUP);
  character.DefaultItems = worn;
  FloorShadow::Below(*character.CharacterComponent);
  figure.SetLayerOfTree(rig.CharacterRoot->Layer());
  rig.CharacterTongue = figure.FindChild("Dummy_tougue1");
  return &character;
}

::OrthographicCameraSetup& CharacterManager::RigOf(const kivCharacter& character) {
  return &character == MainCharacter().Get() ? *OrthographicCameraSetup : *OrthographicCameraSetup2;
}

void CharacterManager::ShowCharacter(bool isShow, const Character& c, bool playUserAnimation) {
  kivCharacter& character = Of(c);
  character.ResumeAnimation();  // nobody else has a button for that
  character.Owner().SetActive(isShow);
  RigOf(character).Owner().SetActive(isShow);
  if (!isShow) return;
  Turn(0, c);
  if (playUserAnimation) {
    const Animations saved = AnimationsAmong(SavedOutfit());
    CheckAndDownloadProducts({saved.expression, saved.pose}, Weakly(&character, [=, this, &character, played = character.PlayedPoses] {
      if (played == character.PlayedPoses) Play(saved, character);  // else an outfit with its own was faster
    }));
  }
  character.InitCharacterProductHistory();
}

// Dressing

void CharacterManager::Fetch(const Product& product, Callback done, Progress progress) {
  const std::string file = FileOf(*product);
  if (file.empty()) return done();
  const auto once = [done = std::make_shared<Callback>(std::move(done))] {
    if (const Callback first = std::exchange(*done, nullptr)) first();
  };
  Download(file, once, std::move(progress));
}

bool CharacterManager::IsHere(const Tovani::KIV::DB::Product& product) {
  const std::string file = FileOf(product);
  return file.empty() || ResourcesManager::Exists(file) || AssetOzuManager::Instance()->GetOzu(file)->Loaded;
}

void CharacterManager::CheckAndDownloadProducts(const Products& pList, Callback onAllProductDownloaded) {
  const auto left = std::make_shared<std::size_t>(1);  // this call counts too, so that nothing ends before all have begun
  const Callback count = [left, onAllProductDownloaded = std::move(onAllProductDownloaded)] {
    if (--*left == 0 && onAllProductDownloaded) onAllProductDownloaded();
  };
  for (const Product& product : pList)
    if (product) ++*left, Fetch(product, count);
  count();
}

void CharacterManager::WearProduct(const Products& plist, Callback onProductWeared, const Character& c, bool hideWhenLoading) {
  kivCharacter& character = Of(c);
  if (hideWhenLoading) character.Owner().SetLayerOfTree(0);
  const int request = ++character.RequestedOutfits, pieces = character.RequestedPieces;
  CheckAndDownloadProducts(plist, Weakly(&character, [=, this, &character] {
    character.Owner().SetLayerOfTree(character.Owner().Parent()->Layer());
    if (request != character.RequestedOutfits) return onProductWeared ? onProductWeared() : void();  // a later outfit was faster
    Products worn = plist;
    std::erase(worn, nullptr);
    const Products chosen = ChosenSince(pieces, character);
    character.Dress(character.EquipmentController->GetEquippedItems(), worn);
    Play(AnimationsAmong(IdsOf(worn)), character);
    for (const Product& piece : chosen)
      if (!character.IsEquipped(piece)) Change(piece, character);
    OnProductWeared(character, onProductWeared);
  }));
}

// What was tapped while the outfit was on its way, and was faster.
CharacterManager::Products CharacterManager::ChosenSince(int pieces, kivCharacter& character) {
  Products chosen = GetEquippedItems(&character);
  std::erase_if(chosen, [&](const Product& worn) {
    const auto by = character.ChosenBy.find(worn->ProductId);
    return by == character.ChosenBy.end() || by->second <= pieces;
  });
  return chosen;
}

void CharacterManager::WearProduct(const Product& p, Callback onProductWeared, const Character& c, Progress progress) {
  if (!p) return;
  kivCharacter& character = Of(c);
  const Wish wish{p, character.EquipmentController->IsEquipped(p), character.RequestedOutfits, ++character.RequestedPieces};
  Fetch(p, Weakly(&character, [=, this, &character] {
    if (!IsStillWanted(wish, character)) return onProductWeared ? onProductWeared() : void();
    character.ChosenBy[p->ProductId] = wish.number;
    Change(p, character);
    OnProductWeared(character, onProductWeared);
  }), std::move(progress));
}

// The last tap wins: what was chosen later stays, though it came first, and a whole outfit replaces all that was on its way.
bool CharacterManager::IsStillWanted(const Wish& wish, kivCharacter& character) {
  const Product& p = wish.product;
  auto& controller = *character.EquipmentController;
  if (wish.outfit != character.RequestedOutfits || wish.takesOff != controller.IsEquipped(p)) return false;
  if (wish.takesOff) return true;
  const bool isAnimation = p->ProductType() == ProductType::FaceAnimation || p->ProductType() == ProductType::BodyAnimation;
  return IsHere(*p) && std::ranges::none_of(GetEquippedItems(&character), [&](const Product& worn) {
    const auto chosen = character.ChosenBy.find(worn->ProductId);
    if (worn == p || chosen == character.ChosenBy.end() || chosen->second < wish.number) return false;
    return isAnimation ? worn->CategoryId == p->CategoryId
                       : IEquipmentControllerExtensions::IsItemConflictedFull(controller, p, worn, character.DefaultItems);
  });
}

void CharacterManager::Change(const Product& p, kivCharacter& character) {
  if (p->ProductType() == ProductType::FaceAnimation) character.PlayAnimation(p->ProductId, character.PoseId);
  else if (p->ProductType() == ProductType::BodyAnimation) character.PlayAnimation(character.ExpressionId, p->ProductId);
  else Toggle(p, character);
}

void CharacterManager::Toggle(const Product& p, kivCharacter& character) {
  auto& controller = *character.EquipmentController;
  const bool isWorn = controller.IsEquipped(p);
  if (isWorn) IEquipmentControllerExtensions::UnequipItemChecked(controller, p, character.DefaultItems);
  else IEquipmentControllerExtensions::EquipItemChecked(controller, p, character.DefaultItems);
  if (!isWorn && p->CategoryId == Category::LensColorId)
    SetEyeShader(*character.CharacterComponent,
                 p->ProductType() == ProductType::Json ? OzuLoader::DefaultEyeShader : OzuLoader::DefaultEyeLensShader);
  controller.ShowChanges();
  character.PlayAnimation(character.ExpressionId, character.PoseId);
}

void CharacterManager::Play(const Animations& animations, kivCharacter& character) {
  const auto idOf = [](const Product& product) { return product ? product->ProductId : 0; };
  character.PlayAnimation(idOf(animations.expression), idOf(animations.pose));
}

void CharacterManager::OnProductWeared(kivCharacter& character, const Callback& onProductWeared) {
  character.InsertHistoryNode();
  if (onProductWeared) onProductWeared();
}
