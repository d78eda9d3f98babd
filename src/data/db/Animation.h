#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// A clip of the avatar: a pose or a facial expression.
class Animation : public SQLite::Row<Animation> {
 public:
  int AnimationId = 0;
  int AssetLibraryAnimationId = 0;
  std::optional<std::string> AnimationName;
  struct Fields : FieldList<&Animation::AnimationId, &Animation::AssetLibraryAnimationId, &Animation::AnimationName> {};
};

}  // namespace Tovani::KIV::DB
