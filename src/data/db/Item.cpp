#include "data/db/Item.h"

#include <algorithm>

#include "base/Contains.h"
#include "base/Format.h"

namespace Tovani::KIV::DB {

namespace {

struct Heel {
  float height;
  std::vector<int> templateIds;
};

const std::vector<Heel> Heels{
    {0.005f, {3, 277}},
    {0.01f, {49, 50, 51, 52, 143, 166, 169, 192, 202, 272, 614, 615, 701}},
    {0.015f, {2, 21, 27, 32, 77, 158, 183, 184, 213, 578}},
    {0.02f, {1, 36, 167, 397, 738}},
    {0.025f, {82, 83, 760}},
    {0.03f, {185}},
    {0.035f, {244, 357}},
    {0.045f, {57}},
    {0.055f, {188, 235}},
    {0.1f, {618}},
};

}  // namespace

std::string Item::OzuFileName() const { return ozuFileName_.empty() ? MaterialColorHdPvretc2PackageFileName() : ozuFileName_; }
std::string Item::MaterialColorHdPvretc2PackageFileName() const {
  return Format("3DPackages/Material/texture_c_hd_pvretc2.{0}.ozu", AppLibrary3DTextureId);
}
std::string Item::TemplatePackageFileName() const {
  return Format("3DPackages/Template/template.{0}.ozu", AppLibrary3DTemplateId);
}
std::string Item::OzuThumbnailFileName() const { return Format("3DPackages/Asset/{0}.etc2.pvr", AppLibrary3DAssetId); }
std::string Item::JsonThumbnailFileName() const { return Format("3DPackages/Json/{0}.etc2.pvr", AppLibraryJsonAssetId); }
std::string Item::Thumbnail() const { return "Images/2x/" + (IsOzuAsset() ? OzuThumbnailFileName() : JsonThumbnailFileName()); }

const std::vector<int>& Item::GetConflictLayerIds() const {
  if (!conflictLayerIds_) {
    conflictLayerIds_.emplace({ConflictLayerId1, ConflictLayerId2, ConflictLayerId3, ConflictLayerId4});
    std::erase_if(*conflictLayerIds_, [](int id) { return id <= 0; });
  }
  return *conflictLayerIds_;
}

float Item::ShoeHeight() const {
  const auto heel = std::ranges::find_if(Heels, [this](const Heel& heel) {
    return Contains(heel.templateIds, AppLibrary3DTemplateId);
  });
  return heel == Heels.end() ? 0 : heel->height;
}

}  // namespace Tovani::KIV::DB
