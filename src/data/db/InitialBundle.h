#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// A row of another table whose files come with the game instead of being downloaded.
class InitialBundle : public SQLite::Row<InitialBundle> {
 public:
  int InitialBundleId = 0;
  std::optional<std::string> Table;  // "product", "category", "brand", "feature"
  int ItemId = 0;
  std::optional<std::string> Tag;  // the kinds of files: "thumbnail,ozu"
  struct Fields : FieldList<&InitialBundle::InitialBundleId, &InitialBundle::Table, &InitialBundle::ItemId,
                            &InitialBundle::Tag> {};

  std::vector<std::string> FilePath;
};

}  // namespace Tovani::KIV::DB
