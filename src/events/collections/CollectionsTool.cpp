#include "events/collections/CollectionsTool.h"

#include "base/Format.h"
#include "ui/AtlasManager.h"

namespace Pellida::CollectionsEvent {

std::shared_ptr<Sprite> CollectionsTool::LoadCardSpriteByDesign(int index) {
  constexpr int Designs = 5;
  const bool isDrawn = index >= 1 && index <= Designs;
  return AtlasManager::Instance()->MainUIAtlas->GetSprite(isDrawn ? Format("collection_card_design{0}", index) : "collection_random_card");
}

}  // namespace Pellida::CollectionsEvent
