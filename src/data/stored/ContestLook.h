#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB::Stored {

// A look that one of the server's own players enters whenever a contest comes round again.
class ContestLook : public SQLite::Row<ContestLook> {
 public:
  int ContestLookId = 0;
  int ContestId = 0;
  int Guest = 0;       // the number of that player
  std::string Outfit;  // "[12,57]", with pose and expression
  struct Fields : FieldList<&ContestLook::ContestLookId, &ContestLook::ContestId, &ContestLook::Guest, &ContestLook::Outfit> {};
};

}  // namespace Tovani::KIV::DB::Stored
