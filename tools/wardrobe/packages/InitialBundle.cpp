#include "wardrobe/packages/InitialBundle.h"

#include <algorithm>

#include "base/io/WholeFile.h"
#include "base/io/ZipWriter.h"
#include "wardrobe/packages/MovementFile.h"
#include "wardrobe/packages/Package.h"

namespace fs = std::filesystem;

namespace {

constexpr const char* Thumbnails = "Images/2x/3DPackages/Asset";

std::vector<int> FirstProducts(const Tables& tables) {
  std::vector<int> products = NumbersIn(tables.Read("Career").at(1).at("PresetProduct"));
  for (const auto& [id, row] : tables.Read("GeneralConfig"))
    if (row.at("Key") == "DefaultItems" || row.at("Key") == "PresetItems")
      std::ranges::copy(NumbersIn(row.at("Value")), std::back_inserter(products));
  return products;
}

std::vector<fs::path> FirstFiles(const Tables& tables, const fs::path& made) {
  std::vector<fs::path> files = {"Images/2x/Others/LoadingScreenImage.etc2.pvr", "Images/2x/Others/Tutorialv1.m4v",
                                 "Images/2x/Others/Tutorialv2.m4v", "Images/2x/Others/Tutorialv3.m4v"};
  for (const int product : FirstProducts(tables)) {
    const auto order = tables.orders.find(product);
    if (order == tables.orders.end()) files.push_back(AnimationPath(product));
    else if (order->second.texture != 0) files.push_back(PackagePath(order->second));
  }
  for (const char* folder : {"Avatar", "Images/2x/Category", "Images/2x/Animation/icon", "Images/2x/3DPackages/Json"})
    for (const auto& entry : fs::directory_iterator(made / folder)) files.push_back(fs::path(folder) / entry.path().filename());
  return files;
}

void PackThumbnails(const fs::path& folder, const fs::path& archive) {
  std::vector<DataToPack> entries;
  for (const auto& entry : fs::directory_iterator(folder)) {
    const std::string data = ReadWholeFile(entry.path()).value();
    entries.push_back({entry.path().filename(), {data.begin(), data.end()}});
  }
  std::ranges::sort(entries, {}, &DataToPack::name);
  fs::create_directories(archive.parent_path());
  WriteZip(archive, entries);
}

}  // namespace

void LayInitialBundle(const Tables& tables, const fs::path& made, const fs::path& bundle) {
  const fs::path fresh = bundle.string() + ".new";
  fs::remove_all(fresh);
  for (const fs::path& file : FirstFiles(tables, made)) {
    if (!fs::exists(made / file)) continue;  // nobody makes it yet: she gets it later
    fs::create_directories((fresh / file).parent_path());
    fs::copy_file(made / file, fresh / file, fs::copy_options::skip_existing);
  }
  PackThumbnails(made / Thumbnails, fresh / (std::string(Thumbnails) + ".zip"));
  SyncFiles(fresh);
  fs::remove_all(bundle);
  fs::rename(fresh, bundle);
}
