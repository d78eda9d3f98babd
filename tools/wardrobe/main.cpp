// Makes the wardrobe of the game: wardrobe CONTENT FOLDER writes all that the tables ask for and that isn't there yet.
// wardrobe CONTENT --sheet PICTURE.png PRODUCT... draws products on her; "1-60" and "all" are products, too, and "154+126" is worn at once.
// wardrobe CONTENT --poses PICTURE.png PRODUCT... draws each of them in all poses.

#include <cstdio>
#include <ranges>

#include "base/Parse.h"
#include "base/io/WholeFile.h"
#include "wardrobe/Worklist.h"
#include "wardrobe/figure/Poser.h"
#include "wardrobe/studio/Sheet.h"

namespace {

constexpr const char* Usage = "wardrobe CONTENT FOLDER | wardrobe CONTENT --sheet|--poses PICTURE.png PRODUCT...";

// "25", "1-60" or "all": those of them that can be made; "154+126" is worn at once.
void AddOutfits(std::vector<std::vector<int>>& outfits, const Tables& tables, const std::string& text) {
  if (text.find('+') != text.npos) {
    std::vector<int>& outfit = outfits.emplace_back();
    for (const auto part : std::views::split(text, '+')) outfit.push_back(ParseInt(std::string(part.begin(), part.end())).value());
    return;
  }
  const std::size_t dash = text.find('-');
  const int first = text == "all" ? 0 : ParseInt(text.substr(0, dash)).value();
  const int last = text == "all" ? 1 << 30 : dash == text.npos ? first : ParseInt(text.substr(dash + 1)).value();
  for (const auto& [id, order] : tables.orders)
    if (id >= first && id <= last && CanMake(order)) outfits.push_back({id});
}

void DrawSheet(const House& house, const std::vector<std::string>& arguments) {
  std::vector<std::vector<int>> outfits;
  for (std::size_t i = 3; i < arguments.size(); ++i) AddOutfits(outfits, house.tables, arguments[i]);
  if (outfits.empty()) throw std::runtime_error("nobody makes any of these products");
  std::vector<Pose> poses;
  if (arguments[1] == "--poses") {
    for (const auto& [id, row] : house.tables.poses) poses.push_back(PoseOf(house.figure, row));
    std::vector<std::vector<int>> each;
    for (const auto& outfit : outfits) each.insert(each.end(), poses.size(), outfit);
    outfits = std::move(each);
  } else {
    poses.push_back({});
  }
  const Bytes png = EncodePng(ContactSheet(house, outfits, poses));
  WriteWholeFile(arguments[2], {reinterpret_cast<const char*>(png.data()), png.size()});
}

void MakeAll(const std::filesystem::path& content, const std::filesystem::path& folder) {
  const Tables tables(content / "tables");
  std::printf("%d files made\n", Make(Everything(tables), content, folder));
}

}  // namespace

int main(int count, char** given) {
  try {
    const std::vector<std::string> arguments(given + 1, given + count);
    if (arguments.size() > 3 && (arguments[1] == "--sheet" || arguments[1] == "--poses")) DrawSheet(House(arguments[0]), arguments);
    else if (arguments.size() == 2) MakeAll(arguments[0], arguments[1]);
    else throw std::runtime_error(Usage);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
