#include "base/Format.h"
#include "base/Parse.h"
#include "wardrobe/paint/Places.h"
#include "wardrobe/pictures/PictureTask.h"
#include "wardrobe/pictures/Scenery.h"
#include "wardrobe/pictures/Thumbnail.h"

namespace {

// She stands to the right of the words.
Picture EventPicture(const House& house, const Scene& scene) {
  Canvas canvas = PaintStrip(scene.place, 984, 420, 984);
  AddHalf(canvas, house, scene.look, {740, 386}, 960);
  return canvas.Painted();
}

// The doorwoman salutes; below, she fades into the screen. Tablets show all of her place, phones its middle.
Picture Greeting(const House& house, const Scene& scene) {
  constexpr int Width = 1760, Height = 560, Fading = 200;
  Canvas canvas = PaintPlace(scene.place, {Width, Height, {(PlaceSize.x - Width) / 2, 1000}, {Width, Height}});
  AddHalf(canvas, house, scene.look, {Width / 2 + 241, 514}, 1253);
  Mask shown(canvas.Where(), {});
  for (int y = 0; y < Height; ++y)
    for (int x = 0; x < Width; ++x) shown.At(x, y) = SmoothStep(float(y), 0, Fading);
  canvas.Keep(shown);
  return canvas.Painted();
}

// What is in a treasure and nowhere else, for the lobby's round button.
Picture Medal(const House& house, const Order& order) {
  constexpr int Thing = 284, Margin = (ThumbnailSize - Thing) / 2;
  Canvas canvas({ThumbnailSize, ThumbnailSize, {}, {ThumbnailSize, ThumbnailSize}});
  canvas.Lay(Ellipse({ThumbnailSize / 2, ThumbnailSize / 2}, {ThumbnailSize / 2 - 1, ThumbnailSize / 2 - 1}), ColourOf("#F3E6D0"));
  canvas.Lay(Scaled(ThumbnailOf(house, order), Thing, Thing), Margin, Margin);
  return canvas.Painted();
}

Picture Face(const House& house, const Scene& scene) { return PortraitOf(house, scene.look); }

void AddTreasureIcons(Worklist& list, const Tables& tables) {
  constexpr std::string_view Product = "4";
  std::map<std::string, int> pieces;  // the last one is the best
  for (const auto& [id, row] : tables.Read("EndlessTreasureContent"))
    if (row.at("RewardTypeId") == Product) pieces[row.at("EndlessTreasureId")] = ParseInt(row.at("Value")).value_or(0);
  for (const auto& [treasure, piece] : pieces) {
    const auto draw = [piece](const House& house) { return Medal(house, house.tables.orders.at(piece)); };
    list.push_back(Later(PictureTask("EndlessTreasure/Icon/" + treasure, WordsOf(tables, piece), draw)));
  }
}

void AddEvents(Worklist& list, const Tables& tables) {
  for (const auto& [id, row] : tables.Scenes()) {
    const auto add = [&](auto task, const char* file, auto draw) {
      const Scene scene = SceneOf(row);
      const auto drawn = [=](const House& house) { return draw(house, scene); };
      list.push_back(Later(task(Format(file, row.at("number")), scene.words, drawn)));
    };
    const std::string& kind = row.at("kind");
    if (kind == "treasure") add(PictureTask, "EndlessTreasure/{0}", EventPicture);
    if (kind == "films") add(PictureElsewhere, "EndlessVideo/Images/{0}/EndlessVideo_panel_bg", EventPicture);
    if (kind == "book") add(PictureTask, "BookOfTreasure/{0}", EventPicture);
    if (kind == "collection") add(PictureTask, "Collection/{0}", EventPicture);
    if (kind == "collection") add(PictureTask, "Collection/Icon/{0}", Face);
    if (kind == "visit") add(PictureTask, "Others/DailyLogin", Greeting);
  }
  AddTreasureIcons(list, tables);
}

const Adds events(AddEvents);

}  // namespace
