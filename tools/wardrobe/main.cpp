// Makes the wardrobe of the game: wardrobe CONTENT FOLDER BUNDLE writes all that the tables ask for and that isn't there yet, and
// lays what a first start needs into the bundle.
// wardrobe CONTENT --sheet PICTURE.png PRODUCT... draws products on her; "1-60" and "all" are products, too, "154+126@409" is worn at once, in a pose, "154@back" from behind.
// wardrobe CONTENT --poses PICTURE.png PRODUCT... draws each of them in all poses.
// wardrobe CONTENT --check 1000 puts on so many random outfits and names those in which something shows through.

#include <cstdio>
#include <ranges>

#include "base/Parse.h"
#include "base/io/WholeFile.h"
#include "wardrobe/Worklist.h"
#include "wardrobe/figure/Poser.h"
#include "wardrobe/packages/InitialBundle.h"
#include "wardrobe/studio/OutfitCheck.h"
#include "wardrobe/studio/Sheet.h"

namespace {

constexpr const char* Usage = "wardrobe CONTENT FOLDER BUNDLE | wardrobe CONTENT --sheet|--poses PICTURE.png PRODUCT... | wardrobe CONTENT --check COUNT";

struct Shots {
  std::vector<std::vector<int>> outfits;
  std::vector<Pose> poses;  // one for each
};

// "25", "1-60" or "all": those of them that can be made; "154+126" is worn at once, "154+126@409" in a pose, "154@back" from behind.
void AddShots(Shots& shots, const House& house, const std::string& text) {
  const std::size_t at = text.find('@'), dash = text.find('-');
  if (text.find('+') != text.npos || at != text.npos) {
    std::vector<int>& outfit = shots.outfits.emplace_back();
    for (const auto part : std::views::split(text.substr(0, at), '+')) outfit.push_back(ParseInt(std::string(part.begin(), part.end())).value());
    Pose& pose = shots.poses.emplace_back();
    if (text.ends_with("@back")) pose["Bip01"] = TurnOf({0, 180, 0});
    else if (at != text.npos) pose = PoseOf(house.figure, house.tables.poses.at(ParseInt(text.substr(at + 1)).value()));
    return;
  }
  const int first = text == "all" ? 0 : ParseInt(text.substr(0, dash)).value();
  const int last = text == "all" ? 1 << 30 : dash == text.npos ? first : ParseInt(text.substr(dash + 1)).value();
  for (const auto& [id, order] : house.tables.orders)
    if (id >= first && id <= last && CanMake(order)) shots.outfits.push_back({id}), shots.poses.emplace_back();
}

Shots InAllPoses(const House& house, const Shots& shots) {
  Shots all;
  for (const auto& outfit : shots.outfits)
    for (const auto& [id, row] : house.tables.poses) all.outfits.push_back(outfit), all.poses.push_back(PoseOf(house.figure, row));
  return all;
}

void DrawSheet(const House& house, const std::vector<std::string>& arguments) {
  Shots shots;
  for (std::size_t i = 3; i < arguments.size(); ++i) AddShots(shots, house, arguments[i]);
  if (shots.outfits.empty()) throw std::runtime_error("nobody makes any of these products");
  if (arguments[1] == "--poses") shots = InAllPoses(house, shots);
  const Bytes png = EncodePng(ContactSheet(house, shots.outfits, shots.poses));
  WriteWholeFile(arguments[2], {reinterpret_cast<const char*>(png.data()), png.size()});
}

// Puts on things at random and says what shows through what. Fails when it is more than anybody would overlook.
void Check(const House& house, int count) {
  const Findings findings = CheckOutfits(house, count);
  std::printf("%s", findings.Report().c_str());
  if (findings.MeanArea() > 10) throw std::runtime_error("clothes don't lie over each other as they should");
}

void MakeAll(const std::filesystem::path& content, const std::filesystem::path& folder, const std::filesystem::path& bundle) {
  const Tables tables(content / "tables");
  const int made = Make(Everything(tables), content, folder);
  std::printf("%d files made\n", made);
  if (made > 0 || !std::filesystem::exists(bundle)) LayInitialBundle(tables, folder, bundle);
}

}  // namespace

int main(int count, char** given) {
  try {
    const std::vector<std::string> arguments(given + 1, given + count);
    if (arguments.size() > 3 && (arguments[1] == "--sheet" || arguments[1] == "--poses")) DrawSheet(House(arguments[0]), arguments);
    else if (arguments.size() == 3 && arguments[1] == "--check") Check(House(arguments[0]), ParseInt(arguments[2]).value());
    else if (arguments.size() == 3) MakeAll(arguments[0], arguments[1], arguments[2]);
    else throw std::runtime_error(Usage);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
