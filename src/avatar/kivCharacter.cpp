#include "avatar/kivCharacter.h"

#include "avatar/AssetOzuManager.h"
#include "avatar/CharacterManager.h"
#include "avatar/LoopedClips.h"
#include "data/AppDataService.h"
#include "data/db/Animation.h"
#include "data/db/Product.h"
#include "shell/ServiceManager.h"

using Tovani::Ozu::AnimLayers;

namespace {

EquipmentController::Product ProductOf(int id) {
  return id > 0 ? Service<AppDataService>()->GetProdcutByProdcutId(id) : nullptr;
}

std::string AnimationPathOf(const EquipmentController::Product& product) {
  const auto animation = product ? product->Animation() : nullptr;
  return animation ? AssetOzuManager::GetAnimationPath(animation->AssetLibraryAnimationId) : "";
}

bool Contains(const kivCharacter::Products& products, const kivCharacter::Product& one) {
  return std::ranges::any_of(products, [&](const auto& product) { return product->ProductId == one->ProductId; });
}

}  // namespace

// Her body

kivCharacter& kivCharacter::Create(Object& figure, const Products& worn, Quality equipmentQuality) {
  auto& character = figure.Add<kivCharacter>();
  character.CharacterComponent = &figure.Add<::CharacterComponent>();
  character.EquipmentController = &figure.Add<::EquipmentController>();
  character.EquipmentController->SetQuality(equipmentQuality);
  Safely("CreateBody Fail", [&] { character.CreateBody(equipmentQuality); });
  character.Dress({}, worn);
  return character;
}

void kivCharacter::CreateBody(Quality quality) {
  using enum ::EquipmentController::EquipmentQualityEnum;
  const auto failed = [](const std::string& name) { LogError("Failed load: " + name); };
  auto& packages = *AssetOzuManager::Instance();
  auto& component = *CharacterComponent;
  component.SetBody(packages.SpawnBody(failed, quality == BOUTIQUE || quality == DIALOG ? 7 : 0,
                                       quality == BOUTIQUE ? 64 : quality == DIALOG ? 128 : 0));
  component.SetHead(packages.SpawnHead(failed));
  component.Head()->Owner().SetActive(true);
  component.Body()->Owner().SetLocalAngles({0, 180, 0});
  component.Body()->Owner().SetActive(true);
  EquipmentController->CharacterComponent = &component;
}

// What she wears

void kivCharacter::Dress(const Products& takenOff, const Products& putOn) {
  EquipmentController->UnequipItems(takenOff);
  EquipmentController->EquipAllItems(putOn);
  EquipmentController->ShowChanges();
}

bool kivCharacter::IsEquipped(const Product& product) const {
  const int id = product->ProductId;
  return id == ExpressionId || id == PoseId || EquipmentController->IsEquipped(product);
}

// How she stands and looks

kivCharacter::Product kivCharacter::Pose() const { return ProductOf(PoseId); }
kivCharacter::Product kivCharacter::Expression() const { return ProductOf(ExpressionId); }

void kivCharacter::PlayAnimation(int expressionId, int poseId) {
  if (!EquipmentController->CharacterComponent) return;
  ExpressionId = expressionId;
  PoseId = poseId;
  ++PlayedPoses;
  const auto& manager = CharacterManager::Instance();
  PlayFiles(AnimationPathOf(expressionId < 1 ? manager->DefaultExpression() : Expression()),
            AnimationPathOf(poseId < 1 ? manager->DefaultPose() : Pose()));
}

void kivCharacter::PlayFiles(const std::string& faceAnimationPath, const std::string& bodyAnimationPath) {
  auto& player = Owner().GetOrAdd<AnimationPlayer>();
  const float fade = FadeSeconds(player);
  const auto play = [&](const std::string& path, bool isFace) {
    if (path.empty()) return;
    const auto failed = [](const std::string& name) { LogError("error loading: " + name); };
    for (const auto& [layer, clip] : AssetOzuManager::Instance()->GetAnimationClips(path, failed))
      if ((layer == AnimLayers::Head) == isFace) PlayLooped(player, clip, layer, fade);
  };
  play(faceAnimationPath, true);
  play(bodyAnimationPath, false);
  EquipmentController->PlayAssetAnimations();
  SetAnimationSpeed(speed_);
}

void kivCharacter::SetAnimationSpeed(float speed) {
  speed_ = speed;
  if (const auto player = Get<AnimationPlayer>())
    for (const auto& state : player->States()) state->Speed = speed;
}

void kivCharacter::SetAnimationTime(float percent) {
  if (const auto player = Get<AnimationPlayer>())
    for (const auto& state : player->States()) state->Time = percent / 100 * state->Length();
}

void kivCharacter::OpenEyes() {
  const auto player = Get<AnimationPlayer>();
  if (!player) return;
  for (const auto& state : player->States())
    if (state->Layer == int(AnimLayers::Head) && state->Speed > 0) state->Time = 0;  // each expression begins with open eyes
  player->ShowPose();
}

// What she wore before

CharacterProductHistoryNode kivCharacter::Now() const { return {EquipmentController->GetEquippedItems(), Pose(), Expression()}; }

void kivCharacter::InitCharacterProductHistory() {
  history_ = {Now()};
  step_ = 0;
}

void kivCharacter::InsertHistoryNode() {
  if (history_.empty()) return;
  history_.resize(step_ + 1);
  history_.push_back(Now());
  ++step_;
}

void kivCharacter::Undo() {
  if (HasPreviousHistory()) Restore(step_ - 1);
  else LogWarning("Cannot undo wearing");
}

void kivCharacter::Redo() {
  if (HasNextHistory()) Restore(step_ + 1);
  else LogWarning("Cannot redo wearing");
}

void kivCharacter::UndoAll() {
  if (HasPreviousHistory()) Restore(0);
  else LogWarning("Cannot undo wearing");
}

void kivCharacter::Restore(std::size_t step) {
  const CharacterProductHistoryNode target = history_.at(step);
  step_ = step;
  Products takenOff = EquipmentController->GetEquippedItems(), putOn = target.ProductList;
  std::erase_if(takenOff, [&](const Product& worn) { return Contains(target.ProductList, worn); });
  std::erase_if(putOn, [&](const Product& product) { return EquipmentController->IsEquipped(product); });
  Dress(takenOff, putOn);
  PlayAnimation(target.Expression ? target.Expression->ProductId : 0, target.Pose ? target.Pose->ProductId : 0);
}
