#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// A layer used by a 3D template, for the database builder.
class AppLibrary3dTemplateLayer : public SQLite::Row<AppLibrary3dTemplateLayer> {
 public:
  static constexpr std::string_view TableName = "applibrary3dtemplatelayer";
  int AppLibrary3dTemplateLayerId = 0;
  int AppLibrary3dTemplateId = 0;
  int AppLibrary3dLayerId = 0;
  struct Fields : FieldList<&AppLibrary3dTemplateLayer::AppLibrary3dTemplateLayerId,
                            &AppLibrary3dTemplateLayer::AppLibrary3dTemplateId,
                            &AppLibrary3dTemplateLayer::AppLibrary3dLayerId> {};
};

}  // namespace Tovani::KIV::DB
