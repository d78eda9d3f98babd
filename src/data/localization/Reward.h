#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::Localization {

// What one and what several of a reward are called; the tag is the name of its RewardType.
class Reward : public SQLite::Row<Reward> {
 public:
  int RewardId = 0;
  std::optional<std::string> Tag, Name, Name_pl;
  struct Fields : FieldList<&Reward::RewardId, &Reward::Tag, &Reward::Name, &Reward::Name_pl> {};
};

}  // namespace Tovani::KIV::Localization
