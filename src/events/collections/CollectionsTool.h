#pragma once
#include <memory>

struct Sprite;

namespace Pellida::CollectionsEvent {

// How the cards of the collections are drawn.
class CollectionsTool {
 public:
  static std::shared_ptr<Sprite> LoadCardSpriteByDesign(int index);  // that of any collection, when there is no such design
};

}  // namespace Pellida::CollectionsEvent
