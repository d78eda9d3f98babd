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
  Canvas canvas = PaintPlace(scene.place, {Width, Height, {(PlaceSize.x - span.x) / 2, 120}, span});
  if (isClose) AddFace(canvas, house, scene.look, {Width * .5f, Height * .56f}, Height * 3.4f);
  else AddPerson(canvas, house, scene.look, {Width * .5f, Height * .08f}, Height * .82f);
  return canvas.Painted();
}

void AddPhotos(Worklist& list, const Tables& tables) {
  constexpr int Quality = 70;
  std::map<std::string, std::string> places;
  for (const auto& [id, scene] : tables.Scenes())
    if (scene.at("kind") == "contest") places[scene.at("number")] = scene.at("place");
  const auto contests = tables.Read("Contest");
  for (auto& [id, row] : tables.Read("ContestLook")) {
    const Words& contest = contests.at(ParseInt(row.at("ContestId")).value());
    const Scene scene{places[row.at("ContestId")], {NumbersIn(row.at("Wears")), ParseInt(row.at("Pose")).value(), ParseInt(row.at("Expression")).value()}};
    const bool isClose = contest.at("OptionalZoomLevel") == "2";
    list.push_back({Format("Images/Contest/{0}.jpg", id), Format("{0} {1} {2}", Joined(row), scene.place, isClose),
                    [=](const House& house, const std::filesystem::path& file) {
                      const Bytes jpeg = EncodeJpeg(Photo(house, scene, isClose), Quality);
                      WriteWholeFile(file, {reinterpret_cast<const char*>(jpeg.data()), jpeg.size()});
                    }});
  }
}

const Adds photos(AddPhotos);

}  // namespace
