#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// A texture layer. Only the database builder knows it: items carry their own layers.
class AppLibrary3dLayerList : public SQLite::Row<AppLibrary3dLayerList> {
 public:
  static constexpr std::string_view TableName = "applibrary3dlayerlist";
  int AppLibrary3dLayerId = 0;
  std::optional<std::string> LayerName;
  int RenderQueue = 0;
  struct Fields : FieldList<&AppLibrary3dLayerList::AppLibrary3dLayerId,
                            &AppLibrary3dLayerList::LayerName,
                            &AppLibrary3dLayerList::RenderQueue> {};
};

}  // namespace Tovani::KIV::DB
