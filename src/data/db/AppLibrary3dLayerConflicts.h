#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// Two texture layers that can't be worn together.
class AppLibrary3dLayerConflicts : public SQLite::Row<AppLibrary3dLayerConflicts> {
 public:
  int AppLibrary3dLayerConflictId = 0;
  int AppLibrary3dLayer1Id = 0;
  int AppLibrary3dLayer2Id = 0;
  struct Fields : FieldList<&AppLibrary3dLayerConflicts::AppLibrary3dLayerConflictId,
                            &AppLibrary3dLayerConflicts::AppLibrary3dLayer1Id,
                            &AppLibrary3dLayerConflicts::AppLibrary3dLayer2Id> {};
};

}  // namespace Tovani::KIV::DB
