#include <array>

#include "base/Format.h"
#include "wardrobe/paint/Places.h"
#include "wardrobe/pictures/PictureTask.h"
#include "wardrobe/pictures/Scenery.h"
#include "wardrobe/pictures/Thumbnail.h"

namespace {

// She stands to the right of the text.
Picture MoodBoard(const House& house, const Scene& scene, int width, int height, float cardWidth, float tall) {
  Canvas canvas = PaintStrip(scene.place, width, height, cardWidth);
  AddHalf(canvas, house, scene.look, {float(width) - cardWidth * .19f, float(height) * .95f}, tall);
  return canvas.Painted();
}
Picture CardPicture(const House& house, const Scene& scene) { return MoodBoard(house, scene, 1304, 380, 804, 815); }
Picture PanelPicture(const House& house, const Scene& scene) { return MoodBoard(house, scene, 984, 560, 984, 1080); }
// With room to both sides of the screen, since it moves as the camera comes nearer.
Picture Backdrop(const std::string& place) { return PaintPlace(place, {840, 1168, {-300, 0}, {PlaceSize.x + 600, PlaceSize.y}}).Painted(); }

class Scenes {
 public:
  explicit Scenes(const Tables& tables) : rows_(tables.Scenes()) {}

  const Words& Of(std::string_view kind, int number) const {
    std::vector<const Words*> others;
    for (const auto& [id, row] : rows_) {
      if (row.at("kind") == kind && row.at("number") == ToText(number)) return row;
      if (!row.at("wears").empty()) others.push_back(&row);
    }
    return *others.at(std::size_t(number) * 7 % others.size());
  }

 private:
  std::map<int, Words> rows_;
};

void AddBackdrop(Worklist& list, const std::string& file, const Words& row) {
  list.push_back(PictureTask(file, row.at("place"), [place = row.at("place")](const House&) { return Backdrop(place); }));
}
void AddMoodBoard(Worklist& list, const std::string& file, const Words& row, Picture (*draw)(const House&, const Scene&)) {
  list.push_back(PictureTask(file, Joined(row), [scene = SceneOf(row), draw](const House& house) { return draw(house, scene); }));
}

void AddChallenges(Worklist& list, const Tables& tables) {
  const Scenes scenes(tables);
  for (const auto& [kind, folder] : {std::pair{"career", "Career"}, {"contest", "Contest"}}) {
    int before = 0;
    for (const auto& [id, words] : tables.Read(folder)) {  // in the order in which she meets them
      constexpr int InTheFirstDays = 10;
      const Words& row = scenes.Of(kind, id);
      Worklist pictures;
      AddMoodBoard(pictures, Format("{0}/moodboard/{1}", folder, id), row, CardPicture);
      AddMoodBoard(pictures, Format("{0}/moodboard/icon/{1}", folder, id), row, PanelPicture);
      AddBackdrop(pictures, Format("{0}/fashion/{1}", folder, id), row);
      const bool canWait = before++ >= InTheFirstDays;
      for (Task& picture : pictures) list.push_back(canWait ? Later(std::move(picture)) : std::move(picture));
    }
  }
  for (const auto& [id, words] : tables.Read("Battle")) {
    AddMoodBoard(list, Format("Request/moodboard/{0}", id), scenes.Of("battle", id), PanelPicture);
    AddBackdrop(list, Format("Request/fashion/{0}", id), scenes.Of("battle", id));
  }
  for (const auto& [id, words] : tables.Read("Request"))
    AddBackdrop(list, Format("Request/fashion/{0}", id), scenes.Of("client", id));
}

// A client as far as her hips, with nothing around her.
Picture HalfLength(const House& house, const Look& look) {
  constexpr int Width = 560, Height = 720;
  Canvas canvas({Width, Height, {}, {Width, Height}});
  AddHalf(canvas, house, look, {Width * .5f, Height * .98f}, 1400);
  return canvas.Painted();
}

// Her clients, as they come in.
void AddCustomers(Worklist& list, const Tables& tables) {
  constexpr std::array Poses{409, 19686, 414, 410};
  constexpr int Smile = 430;
  for (const auto& [id, row] : tables.Read("AvatarCustomer")) {
    const std::vector<int> wears = NumbersIn(row.at("PresetProduct"));
    const Look atRest{wears, 0, Smile}, posed{wears, Poses[std::size_t(id) % Poses.size()], Smile};
    list.push_back(PictureTask(Format("Request/moodboard/avatar/{0}", id), Joined(row),
                               [posed](const House& house) { return HalfLength(house, posed); }));
    list.push_back(PictureTask(Format("Request/moodboard/face/{0}", id), Joined(row),
                               [atRest](const House& house) { return PortraitOf(house, atRest); }));
  }
}

void AddCovers(Worklist& list, const Tables& tables) {
  const Look star{{4, 192, 343, 395, 348, 360, 371}, 419, 430};
  const Look friends[] = {{{1, 192, 325, 400, 348, 374}, 19686, 430}, {{171, 129, 196, 336, 393, 957, 986, 989, 281, 349}, 410, 430}};
  const std::string recipe = tables.orders.at(4).words;
  list.push_back(PictureTask("Others/LoadingScreenImage", recipe, [=](const House& house) {
    Canvas canvas({1080, 2340, {}, PlaceSize});  // clear around them: screens of any width have their own ground
    AddPerson(canvas, house, friends[0], {288, 330}, 1420);
    AddPerson(canvas, house, friends[1], {792, 330}, 1390);
    AddPerson(canvas, house, star, {540, 130}, 1700);
    return canvas.Painted();
  }));
  list.push_back(PictureTask("Others/LevelUp", recipe, [star](const House& house) {
    Canvas canvas = PaintPlace("studio", {1080, 1240, {0, 1100}, {1080, 1240}});
    AddPerson(canvas, house, star, {540, -420}, 1500);
    return canvas.Painted();
  }));
}

const Adds challenges(AddChallenges), customers(AddCustomers), covers(AddCovers);

}  // namespace
