#include <set>

#include "base/Format.h"
#include "base/Parse.h"
#include "base/io/WholeFile.h"
#include "wardrobe/packages/Makeup.h"
#include "wardrobe/paint/Lettering.h"
#include "wardrobe/pictures/PictureTask.h"
#include "wardrobe/pictures/Thumbnail.h"

namespace {

// A shape that says what its category is; the first that can be made stands for the others.
const std::map<int, int> Typical = {{1, 11}, {2, 60}, {3, 107}, {4, 116}, {5, 190}, {6, 230}, {7, 153}, {8, 129}, {11, 178}, {14, 389}, {15, 402},
                                    {17, 320}, {19, 409}, {21, 246}, {22, 281}, {24, 293}, {25, 255}, {27, 146}, {28, 183}, {37, 370}, {38, 362},
                                    {39, 374}, {40, 349}, {42, 381}, {43, 372}, {47, 385}, {74, 430}};

// What everybody knows without a colour is shown in unbleached cloth; only what has a price has its colours.
bool IsShownInCalico(int category) { return category != 17; }

int TypicalOf(const Tables& tables, int category) {
  const auto typical = Typical.find(category);
  if (typical != Typical.end() && (!tables.orders.contains(typical->second) || CanShow(tables.orders.at(typical->second))))
    return typical->second;
  for (const auto& [id, order] : tables.orders)
    if (order.category == category && CanShow(order)) return id;
  return 0;
}

Picture PictureOf(const House& house, int product) {
  if (house.tables.poses.contains(product)) return ThumbnailOfPose(house, product);
  if (house.tables.expressions.contains(product)) return ThumbnailOfExpression(house, product);
  const Order& order = house.tables.orders.at(product);
  return CanMake(order) && IsShownInCalico(order.category) ? InCalico(house, order) : ThumbnailOf(house, order);
}

void AddCategories(Worklist& list, const Tables& tables) {
  for (const auto& [id, row] : tables.Read("Category"))
    if (const int product = TypicalOf(tables, id))
      list.push_back(PictureTask("Category/" + row.at("SpriteName"), Format("category {0}", product), [product](const House& house) { return PictureOf(house, product); }));
  const std::map<int, std::string> large = {{1, "meta_fashion"}, {2, "meta_beauty"}, {6, "meta_accessory"}};
  for (const auto& [id, row] : tables.Read("MetaCat")) {
    const int product = TypicalOf(tables, id == 2 ? 40 : id);  // dresses, lips and bags have the same numbers, or nearly
    if (product == 0) continue;
    const auto draw = [product](const House& house) { return PictureOf(house, product); };
    list.push_back(PictureTask("MetaCategory/" + row.at("SpriteName"), Format("meta {0}", product), draw));
    list.push_back({"Images/2x/MetaCategory/" + large.at(id) + ".png", Format("meta {0}", product), [draw](const House& house, const std::filesystem::path& file) {
                      const Bytes png = EncodePng(draw(house));
                      WriteWholeFile(file, {reinterpret_cast<const char*>(png.data()), png.size()});
                    }});
  }
}

// What the first product with a feature hardly shows: animals, ruffles, pearls, feathers and shimmer.
const std::map<int, int> Telling = {{24, 486}, {34, 99}, {36, 255}, {37, 304}, {52, 361}};

// Each is shown by a product that has it, and that no other feature shows.
void AddFeatures(Worklist& list, const Tables& tables) {
  const auto products = tables.Read("Product");
  std::set<int> shown;
  for (const auto& [id, feature] : tables.Read("FeatureTag")) {
    const auto telling = Telling.find(id);
    for (const auto& [product, row] : products) {
      if (telling != Telling.end() && telling->second != product) continue;
      const auto order = tables.orders.find(product);
      const auto has = [&, name = &feature.at("DisplayName")](int i) { return row.at(Format("Feature{0}", i)) == *name; };
      if (order == tables.orders.end() || !CanShow(order->second) || shown.contains(product)) continue;
      if (!has(1) && !has(2) && !has(3) && !has(4) && !has(5) && !has(6)) continue;
      shown.insert(product);
      list.push_back(PictureTask(Format("FeatureTag/icon/{0}", id), order->second.words, [order = &order->second](const House& house) { return ThumbnailOf(house, *order); }));
      break;
    }
  }
}

constexpr Color Ink{.169f, .133f, .188f};

struct Signature {
  std::string_view text;
  Lettering lettering;
};
constexpr std::string_view Didot = "GFSDidot.otf", DidotBold = "GFSDidotBold.otf", DidotItalic = "GFSDidotItalic.otf", DidotBoldItalic = "GFSDidotBoldItalic.otf";
constexpr std::string_view Light = "Quicksand-Light.ttf", Medium = "Quicksand-Medium.ttf", Bold = "Quicksand-Bold.ttf";
const std::map<int, Signature> Signatures = {
    {1, {"Maison\nOrlevaud", {Didot, 100}}},          {2, {"TILDE & THORN", {Bold, 60, 4}}},       {3, {"kestrel row", {Bold, 90, -4}}},
    {4, {"SALTMARSH", {Medium, 66, 11}}},             {5, {"Pippa Volt!", {DidotBoldItalic, 86}}}, {6, {"Ondine Vey", {DidotItalic, 96}}},
    {7, {"HINTERWOOL", {DidotBold, 72}}},             {8, {"cobalt/yard", {Bold, 80}}},            {9, {"marisoleil", {Medium, 96, -3}}},
    {10, {"Miss Fenimore", {Didot, 80}}},             {11, {"NINTH\nMERIDIAN", {Light, 70, 22}}},  {12, {"noctuelle", {DidotItalic, 104, 2}}},
    {13, {"Y U N S H U", {Didot, 74, 6}}},            {14, {"pas de loup", {Light, 86, -1}}},      {15, {"Juniper\n& Gilt", {DidotBoldItalic, 92}}},
    {16, {"odd hours", {Bold, 86, 6}}},               {17, {"SALON\nMireval", {Didot, 92, 3}}},    {18, {"PETAL riot", {DidotBold, 84, -2}}},
    {19, {"PLUMB | LEAN", {Light, 70, 8}}},           {20, {"The Greenroom", {DidotItalic, 78}}},
    {21, {"S I X\nyards", {DidotBold, 92, -1}}}};

void AddBrands(Worklist& list, const Tables& tables) {
  for (const auto& [id, row] : tables.Read("Brand")) {
    const auto known = Signatures.find(id);
    const std::string name = row.at("DisplayName");
    const auto write = [=](int width, bool isLeft) {
      return [=](const House&) {
        Canvas canvas({width, width / 2});
        Signature signature = known == Signatures.end() ? Signature{name, {Didot, 84}} : known->second;
        signature.lettering.isLeft = isLeft;
        signature.lettering.size *= float(width) / 512, signature.lettering.spacing *= float(width) / 512;
        Write(canvas, signature.text, signature.lettering, Ink);
        return canvas.Painted();
      };
    };
    list.push_back(PictureTask(Format("Brand/{0}", id), name, write(512, false)));
    list.push_back(PictureTask(Format("Brand/{0}b", id), name, write(256, true)));
  }
}

const Area Disc{128, 128, {-1.1f, -1.1f}, {2.2f, 2.2f}};

// Two colours that no plain disc can show.
void AddColours(Worklist& list, const Tables& tables) {
  list.push_back(PictureTask("Color/color_white_tag", "white", [](const House&) {
    Canvas canvas(Disc);
    canvas.Lay(Ellipse({}, {1, 1}), {.85f, .81f, .84f});
    canvas.Lay(Ellipse({}, {.95f, .95f}), {1, 1, 1});
    return canvas.Painted();
  }));
  std::vector<Color> colours;
  for (const int id : {1, 2, 3, 4, 5, 6}) colours.push_back(ColourOf("#" + tables.Read("ColorTag").at(id).at("RGBCode")));
  list.push_back(PictureTask("Color/multi_color", "many", [colours](const House&) {
    Canvas canvas(Disc);
    for (std::size_t i = 0; i < colours.size(); ++i) {
      Shape slice = {{0, 0}};
      for (int k = 0; k <= 12; ++k)
        slice.push_back(Vec2(std::cos((float(i) + float(k) / 12) * Pi / 3), std::sin((float(i) + float(k) / 12) * Pi / 3)));
      canvas.Lay(slice, colours[i]);
    }
    return canvas.Painted();
  }));
}

const Adds categories(AddCategories), features(AddFeatures), brands(AddBrands), colours(AddColours);

}  // namespace
