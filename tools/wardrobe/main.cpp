// Makes the wardrobe of the game: wardrobe CONTENT FOLDER BUNDLE writes all that the tables ask for and that isn't there yet, and
// lays what a first start needs into the bundle.
// wardrobe CONTENT FOLDER writes what can wait until the game runs.
// wardrobe CONTENT --sheet PICTURE.png PRODUCT... draws products on her; "1-60" and "all" are products, too, "154+126@409" is worn
// at once, in a pose. "154@back" is seen from behind, "@side" from the side; "@face", "@neck" and "@feet" from near.
// wardrobe CONTENT --poses PICTURE.png PRODUCT... draws each of them in all poses.
// wardrobe CONTENT --some FOLDER PART... writes only what has one of these in its name, whether or not it is there.
// wardrobe CONTENT --check 1000 puts on so many random outfits and names those in which something shows through or tears.

#include <cstdio>
#include <ranges>

#include "base/Parse.h"
#include "base/io/WholeFile.h"
#include "wardrobe/Worklist.h"
#include "wardrobe/packages/InitialBundle.h"
#include "wardrobe/studio/OutfitCheck.h"
#include "wardrobe/studio/Sheet.h"

namespace {

constexpr const char* Usage =
    "wardrobe CONTENT FOLDER [BUNDLE] | wardrobe CONTENT --sheet|--poses PICTURE.png PRODUCT... | "
    "wardrobe CONTENT --some FOLDER PART... | wardrobe CONTENT --check COUNT";

// "154+126@409": worn at once, in a pose or with an expression; "@back" and "@side" say how she stands, "@face", "@neck" and "@feet" look
// closely.
Shot ShotOf(const House& house, const std::string& text) {
  Shot shot{{NumbersIn(text.substr(0, text.find('@')))}};
  for (const auto part : std::views::split(text, '@')) {
    const std::string how(part.begin(), part.end());
    const int number = ParseInt(how).value_or(0);
    if (how == "back") shot.look.turn = 180;
    else if (how == "side") shot.look.turn = -75;
    else if (how == "face") shot.near = Shot::Part::Head;
    else if (how == "neck") shot.near = Shot::Part::Neck;
    else if (how == "feet") shot.near = Shot::Part::Feet;
    else if (house.tables.poses.contains(number)) shot.look.pose = number;
    else if (house.tables.expressions.contains(number)) shot.look.expression = number;
  }
  return shot;
}

// "25", "1-60" or "all": those of them that can be made.
void AddShots(std::vector<Shot>& shots, const House& house, const std::string& text) {
  if (text.find_first_of("+@") != text.npos) return void(shots.push_back(ShotOf(house, text)));
  const std::vector<int> ends = text == "all" ? std::vector{0, 1 << 30} : NumbersIn(text);
  for (const auto& [id, order] : house.tables.orders)
    if (id >= ends.front() && id <= ends.back() && CanMake(order)) shots.push_back({{{id}}});
}

std::vector<Shot> InAllPoses(const House& house, const std::vector<Shot>& shots) {
  std::vector<Shot> all;
  for (const Shot& shot : shots)
    for (const auto& [id, row] : house.tables.poses) all.push_back(shot), all.back().look.pose = id;
  return all;
}

void DrawSheet(const House& house, const std::vector<std::string>& arguments) {
  std::vector<Shot> shots;
  for (std::size_t i = 3; i < arguments.size(); ++i) AddShots(shots, house, arguments[i]);
  if (shots.empty()) throw std::runtime_error("nobody makes any of these products");
  const Bytes png = EncodePng(ContactSheet(house, arguments[1] == "--poses" ? InAllPoses(house, shots) : shots));
  WriteWholeFile(arguments[2], {reinterpret_cast<const char*>(png.data()), png.size()});
}

// Puts on things at random and says what shows through what, and what tears. Fails when it is more than anybody would overlook.
void Check(const House& house, int count) {
  const Findings findings = CheckOutfits(house, count);
  std::printf("%s", findings.Report().c_str());
  if (findings.MeanArea(Fault::Pokes) > 10 || findings.MeanArea(Fault::Tears) > 1)
    throw std::runtime_error("clothes don't lie over each other as they should");
}

void MakeSome(const House& house, const std::vector<std::string>& arguments) {
  Worklist list = Everything(house.tables);
  std::erase_if(list, [&](const Task& task) {
    return std::none_of(arguments.begin() + 3, arguments.end(),
                        [&](const std::string& part) { return task.file.find(part) != task.file.npos; });
  });
  InParallel(int(list.size()), [&](int i) {
    const std::filesystem::path file = std::filesystem::path(arguments[2]) / list[std::size_t(i)].file;
    std::filesystem::create_directories(file.parent_path());
    list[std::size_t(i)].make(house, file);
  });
}

void MakeAll(const std::filesystem::path& content, const std::filesystem::path& folder, const std::filesystem::path& bundle) {
  const Tables tables(content / "tables");
  const int made = Make(Everything(tables), false, content, folder);
  std::printf("%d files made\n", made);
  if (made > 0 || !std::filesystem::exists(bundle)) LayInitialBundle(tables, folder, bundle);
}

}  // namespace

int main(int count, char** given) {
  try {
    const std::vector<std::string> arguments(given + 1, given + count);
    if (arguments.size() > 3 && (arguments[1] == "--sheet" || arguments[1] == "--poses")) DrawSheet(House(arguments[0]), arguments);
    else if (arguments.size() > 3 && arguments[1] == "--some") MakeSome(House(arguments[0]), arguments);
    else if (arguments.size() == 3 && arguments[1] == "--check") Check(House(arguments[0]), ParseInt(arguments[2]).value());
    else if (arguments.size() == 3) MakeAll(arguments[0], arguments[1], arguments[2]);
    else if (arguments.size() == 2) Make(Everything(Tables(arguments[0] + "/tables")), true, arguments[0], arguments[1]);
    else throw std::runtime_error(Usage);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
