#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// A layer used by a 3D texture, for the database builder.
class AppLibrary3dTextureLayer : public SQLite::Row<AppLibrary3dTextureLayer> {
 public:
  static constexpr std::string_view TableName = "applibrary3dtexturelayer";
  int AppLibrary3dTextureLayerId = 0;
  int AppLibrary3dTextureId = 0;
  int AppLibrary3dLayerId = 0;
  struct Fields : FieldList<&AppLibrary3dTextureLayer::AppLibrary3dTextureLayerId,
                            &AppLibrary3dTextureLayer::AppLibrary3dTextureId,
                            &AppLibrary3dTextureLayer::AppLibrary3dLayerId> {};
};

}  // namespace Tovani::KIV::DB
