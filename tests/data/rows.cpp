#include <gtest/gtest.h>

#include "data/db/Animation.h"
#include "data/db/AppLibrary3dLayerConflicts.h"
#include "data/db/AppLibrary3dLayerList.h"
#include "data/db/AppLibrary3dTemplateLayer.h"
#include "data/db/AppLibrary3dTextureLayer.h"

using namespace Tovani::KIV::DB;

namespace {

// "animation(animation_id, ...)": the names that database files are made of.
template <class... Rows>
std::vector<std::string> StoredNames() {
  std::vector<std::string> all;
  const auto add = [&](const SQLite::TableMapping& table) {
    std::string& text = all.emplace_back(table.Table);
    for (const auto& column : table.Columns) text += " " + std::string(column.Name);
  };
  (add(SQLite::MappingOf<Rows>()), ...);
  return all;
}

}  // namespace

TEST(AvatarTables, KeepTheirStoredNames) {
  const std::vector<std::string> names = StoredNames<Animation, AppLibrary3dLayerConflicts, AppLibrary3dLayerList,
                                                     AppLibrary3dTemplateLayer, AppLibrary3dTextureLayer>();
  EXPECT_EQ(names, (std::vector<std::string>{
      "animation animation_id asset_library_animation_id animation_name",
      "app_library3d_layer_conflicts app_library3d_layer_conflict_id app_library3d_layer1_id app_library3d_layer2_id",
      "applibrary3dlayerlist app_library3d_layer_id layer_name render_queue",
      "applibrary3dtemplatelayer app_library3d_template_layer_id app_library3d_template_id app_library3d_layer_id",
      "applibrary3dtexturelayer app_library3d_texture_layer_id app_library3d_texture_id app_library3d_layer_id"}));
}
