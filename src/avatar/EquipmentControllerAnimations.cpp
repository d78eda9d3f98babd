// Things that move, and move the figure: a swinging bag and the arm that swings it.
#include "avatar/AssetOzuManager.h"
#include "avatar/EquipmentController.h"
#include "avatar/LoopedClips.h"
#include "data/db/Item.h"
#include "data/db/Product.h"

using namespace Tovani::Ozu;

namespace {

constexpr std::string_view UpperBody = "UpperBody";

// None when nothing in the package moves.
std::shared_ptr<OzuBundle> MovingPackage(const Tovani::KIV::DB::Equipment& equipment, Object& wearer) {
  const auto bundle = AssetOzuManager::Instance()->GetOzu(equipment.Product->Item()->OzuFileName());
  if (!bundle->HasAnimations()) return nullptr;
  if (bundle->AnimationClips.empty()) AssetOzuManager::Instance()->ImportAnimation(*bundle, equipment.ozuRootComponent, wearer);
  return bundle;
}

// Each clip in the order of the layers, but for the head's: she keeps her expression.
template <class Visit>
void ForEachClip(const OzuBundle& bundle, Visit&& visit) {
  for (const auto& clips : bundle.AnimationClips)
    for (const auto& [layer, clip] : clips)
      if (int(layer) > int(AnimLayers::Head) && clip) visit(layer, clip);
}

// What runs on the upper body runs on with this part, too.
void GoOnWithPose(const AnimationPlayer& player, AnimLayers layer) {
  for (const auto& running : player.States()) {
    const std::size_t at = running->Name().find(UpperBody);
    if (at == std::string::npos || running->Time <= 0) continue;
    if (const auto same = player.State(running->Name().substr(0, at) + std::string(NameOf(layer)))) same->Time = running->Time;
    return;
  }
}

}  // namespace

void EquipmentController::PlayAssetAnimations() {
  for (const auto& [id, equipment] : equipList_)
    if (equipment->Product->ProductType() == Tovani::KIV::DB::ProductType::Ozu) PlayAssetAnimation(*equipment);
}

void EquipmentController::PlayAssetAnimation(const Equipment& equipment) {
  if (!CharacterComponent) return;
  const auto bundle = MovingPackage(equipment, CharacterComponent->Owner());
  if (!bundle) return;
  auto& player = CharacterComponent->Owner().GetOrAdd<AnimationPlayer>();
  const float fade = FadeSeconds(player);
  const bool armsOnly = bundle->FilePath.find("5227") != std::string::npos;
  ForEachClip(*bundle, [&](AnimLayers layer, const auto& clip) {
    if (armsOnly && int(layer) > int(AnimLayers::RightArm)) return;
    PlayLooped(player, clip, layer, fade);
  });
}

void EquipmentController::RemoveAssetAnimation(const Equipment& equipment) {
  const auto bundle = MovingPackage(equipment, CharacterComponent->Owner());
  const auto player = CharacterComponent->Get<AnimationPlayer>();
  if (!bundle || !player) return;
  ForEachClip(*bundle, [&](AnimLayers layer, const auto& clip) {
    if (!player->State(clip->Name)) return;
    player->RemoveClip(clip->Name);
    GoOnWithPose(*player, layer);
  });
}
