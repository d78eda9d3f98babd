#include <set>

#include "base/Format.h"
#include "base/Parse.h"
#include "base/io/WholeFile.h"
#include "wardrobe/Worklist.h"
#include "wardrobe/paint/Places.h"
#include "wardrobe/pictures/Scenery.h"

namespace {

// As the game photographs a player's entry: all of her where the contest takes place, or her face when it is about make-up.
Picture Photo(const House& house, const Scene& scene, bool isClose) {
  constexpr int Width = 720, Height = 1280;
  constexpr float Seen = 1760;  // of the place's height
  constexpr Vec2 span(Seen * Width / Height, Seen);
  Canvas canvas = PaintPlace(scene.place, {Width, Height, {(PlaceSize.x - span.x) / 2, 40}, span});
  if (isClose) AddFace(canvas, house, scene.look, {Width * .5f, Height * .56f}, Height * 3.4f);
  else AddWhole(canvas, house, scene.look, {Width * .5f, Height * .08f}, Height * .82f);
  return canvas.Painted();
}

// As she shows herself in her profile.
Picture Face(const House& house, const Look& look) {
  constexpr int Size = 256;
  Canvas canvas({Size, Size, {}, {Size, Size}}, ColourOf("#FCF5F1"), ColourOf("#F3DCDA"));
  AddFace(canvas, house, look, {Size * .5f, Size * .53f}, Size * 5.2f);
  return canvas.Painted();
}

Task PhotoTask(std::string file, std::string recipe, std::function<Picture(const House& house)> take) {
  return {"Images/" + file + ".jpg", std::move(recipe), [take = std::move(take)](const House& house, const std::filesystem::path& path) {
            constexpr int Quality = 70;
            const Bytes jpeg = EncodeJpeg(take(house), Quality);
            WriteWholeFile(path, {reinterpret_cast<const char*>(jpeg.data()), jpeg.size()});
          }, true};
}

void AddPhotos(Worklist& list, const Tables& tables) {
  std::map<std::string, std::string> places;
  for (const auto& [id, scene] : tables.Scenes())
    if (scene.at("kind") == "contest") places[scene.at("number")] = scene.at("place");
  const auto contests = tables.Read("Contest");
  for (auto& [id, row] : tables.Read("ContestLook")) {
    const Words& contest = contests.at(ParseInt(row.at("ContestId")).value());
    const Scene scene{places[row.at("ContestId")], {NumbersIn(row.at("Wears")), ParseInt(row.at("Pose")).value(), ParseInt(row.at("Expression")).value()}};
    const bool isClose = contest.at("OptionalZoomLevel") == "2";
    list.push_back(PhotoTask(Format("Contest/{0}", id), Format("{0} {1} {2}", Joined(row), scene.place, isClose),
                             [=](const House& house) { return Photo(house, scene, isClose); }));
  }
}

// Whoever plays on the server looks in her profile as in her first contest.
void AddGuests(Worklist& list, const Tables& tables) {
  constexpr int Smile = 430;
  std::set<std::string> seen;
  for (auto& [id, row] : tables.Read("ContestLook"))
    if (const std::string& guest = row.at("Guest"); seen.insert(guest).second)
      list.push_back(PhotoTask(Format("Guests/{0}", guest), row.at("Wears"),
                               [wears = NumbersIn(row.at("Wears"))](const House& house) { return Face(house, {wears, 0, Smile}); }));
}

const Adds photos(AddPhotos), guests(AddGuests);

}  // namespace
