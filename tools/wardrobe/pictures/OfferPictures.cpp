#include "base/Format.h"
#include "base/Parse.h"
#include "wardrobe/paint/Places.h"
#include "wardrobe/pictures/PictureTask.h"
#include "wardrobe/pictures/Scenery.h"
#include "wardrobe/pictures/Thumbnail.h"
#include "wardrobe/pictures/Treasure.h"

namespace {

int NumberIn(const Words& row, const std::string& column) { return ParseInt(row.at(column)).value_or(0); }

void AddHeap(Worklist& list, const std::string& file, const Treasure& treasure) {
  const std::string recipe = Format("heap {0} {1} {2} {3}", treasure.gems, treasure.coins, treasure.tickets, treasure.isPresent);
  const auto draw = [treasure](const House& house) { return HeapOf(house, treasure, ThumbnailSize, ThumbnailSize); };
  list.push_back(PictureTask(file, recipe, draw));
}

// ---- what is sold for money, and for gems
void AddCurrencies(Worklist& list, const Tables& tables) {
  for (const auto& [id, row] : tables.Read("IAP")) AddHeap(list, Format("IAP/{0}", id), {.gems = NumberIn(row, "Gain")});
  for (const auto& [id, row] : tables.Read("Conversion")) {
    const int amount = NumberIn(row, "TargetAmount");
    AddHeap(list, Format("Convertion/{0}", id), row.at("TargetType") == "Ticket" ? Treasure{.tickets = amount} : Treasure{.coins = amount});
  }
  AddHeap(list, "Others/DailyReward", {.gems = 60, .coins = 900, .isPresent = true});
}

// ---- deals: she in what is sold, where it belongs. Those without clothes are a heap in the studio.
Canvas Place(const std::string& place, int width, int height, float low) {
  const float up = PlaceSize.x * float(height) / float(width);
  return PaintPlace(place, {width, height, {0, low}, {PlaceSize.x, up}});
}

Picture DealPicture(const House& house, const Scene& scene) {
  Canvas canvas = Place(scene.place, 960, 1080, 420);
  AddPerson(canvas, house, scene.look, {480, -160}, 1130);
  return canvas.Painted();
}
Picture HeapPicture(const House& house, const Treasure& treasure) {
  constexpr int Width = 960, Height = 1080, Size = 886;
  Canvas canvas = Place("studio", Width, Height, 420);
  canvas.Lay(HeapOf(house, treasure, Size, Size), (Width - Size) / 2, (Height - Size) / 2);
  return canvas.Painted();
}

// What is sold hangs on a rail beside her, above the deal's name.
constexpr int StripWidth = 984, StripHeight = 246, NameHeight = 84;

Canvas Strip(const std::string& place) {
  Canvas canvas({StripWidth, StripHeight, {}, {StripWidth, StripHeight}});
  canvas.Lay(Place(place, StripWidth, StripHeight, 1150).Painted(), 0, 0);
  return canvas;
}
void Hang(Canvas& canvas, const std::vector<Picture>& things) {
  constexpr int Step = 172, First = 74, Rail = StripHeight - 34, Hook = 10, Size = Rail - Hook - NameHeight;
  constexpr Color White{1, 1, 1};
  canvas.Lay(Box({34, Rail}, {540, 8}), White);
  for (std::size_t i = 0; i < things.size(); ++i) {
    const int left = First + int(i) * Step;
    canvas.Lay(Box({float(left) + Size / 2 - 2, Rail - Hook}, {4, Hook}), White);
    canvas.Lay(Scaled(things[i], Size, Size), left, Rail - Hook - Size);
  }
}
Picture DealStrip(const House& house, const Scene& scene, const std::vector<int>& products) {
  Canvas canvas = Strip(scene.place);
  std::vector<Picture> things;
  for (const int id : products) things.push_back(ThumbnailOf(house, house.tables.orders.at(id)));
  Hang(canvas, things);
  AddHalf(canvas, house, scene.look, {740, StripHeight - 26}, 960);
  return canvas.Painted();
}
Picture HeapStrip(const House& house, const Treasure& treasure) {
  constexpr int Parcel = 154, Heap = 140;
  Canvas canvas = Strip("carpet");
  canvas.Lay(HeapOf(house, {.isPresent = true}, Parcel, Parcel), 130, NameHeight);
  canvas.Lay(HeapOf(house, treasure, Heap, Heap), 400, NameHeight);
  return canvas.Painted();
}

// The first products of each theme, by theme.
std::map<int, std::vector<int>> OnTheRail(const Tables& tables) {
  constexpr std::size_t Most = 3;
  const auto deals = tables.Read("Deal");
  std::map<int, std::vector<int>> products;
  for (const auto& [id, row] : tables.Read("DealContent")) {
    const auto deal = deals.find(NumberIn(row, "DealId"));
    if (deal == deals.end()) continue;
    std::vector<int>& rail = products[NumberIn(deal->second, "DealThemeId")];
    if (rail.size() < Most) rail.push_back(NumberIn(row, "ProductId"));
  }
  return products;
}

void AddDeals(Worklist& list, const Tables& tables) {
  const auto scenes = ScenesOf(tables, "deal");
  auto products = OnTheRail(tables);
  for (const auto& [id, row] : tables.Read("DealTheme")) {
    const std::string picture = Format("DealTheme/{0}", id), banner = Format("DealTheme/Banner/{0}", id);
    const std::string icon = Format("DealTheme/Icon/{0}", id);
    if (scenes.contains(id)) {
      const Scene& scene = scenes.at(id);
      const std::vector<int>& rail = products[id];
      std::string recipe = scene.words + Joined(row);
      for (const int product : rail) recipe += WordsOf(tables, product);
      list.push_back(PictureTask(picture, recipe, [scene](const House& house) { return DealPicture(house, scene); }));
      list.push_back(PictureTask(banner, recipe, [scene, rail](const House& house) { return DealStrip(house, scene, rail); }));
      list.push_back(PictureTask(icon, recipe, [scene](const House& house) { return PortraitOf(house, scene.look); }));
      continue;
    }
    const Treasure treasure{.gems = NumberIn(row, "Gem"), .coins = NumberIn(row, "Cash"), .tickets = NumberIn(row, "Ticket")};
    list.push_back(PictureTask(picture, Joined(row), [treasure](const House& house) { return HeapPicture(house, treasure); }));
    list.push_back(PictureTask(banner, Joined(row), [treasure](const House& house) { return HeapStrip(house, treasure); }));
    AddHeap(list, icon, treasure);
  }
}

// ---- what comes together: money, and a product where there is one
struct Bundle {
  Treasure money;
  int product = 0;

  void Add(int type, int amount, int content) {
    if (type == 1) money.coins += amount;
    if (type == 2) money.gems += amount;
    if (type == 3) money.tickets += amount;
    if (type == 4) product = content;
  }
};
Picture PictureOf(const House& house, const Bundle& bundle) {
  constexpr int Wide = 230, Small = 190;
  if (bundle.product == 0) return HeapOf(house, bundle.money, ThumbnailSize, ThumbnailSize);
  Canvas canvas({ThumbnailSize, ThumbnailSize});
  canvas.Lay(Scaled(ThumbnailOf(house, house.tables.orders.at(bundle.product)), Wide, Wide), 0, ThumbnailSize - Wide);
  canvas.Lay(HeapOf(house, bundle.money, Small, Small), ThumbnailSize - Small, 0);
  return canvas.Painted();
}

// A parcel from above, open: what lies in it hides where its ribbons cross.
Picture ParcelOf(const House& house, const Bundle& bundle) {
  constexpr float Size = ThumbnailSize, Ribbon = 30;
  constexpr int Inside = 272, Margin = (ThumbnailSize - Inside) / 2;
  Canvas canvas({ThumbnailSize, ThumbnailSize, {}, {Size, Size}}, ColourOf("#F0CFCB"));
  canvas.Lay(Box({(Size - Ribbon) / 2, 0}, {Ribbon, Size}), ColourOf("#FBF1E4"));
  canvas.Lay(Box({0, (Size - Ribbon) / 2}, {Size, Ribbon}), ColourOf("#FBF1E4"));
  canvas.Lay(Scaled(PictureOf(house, bundle), Inside, Inside), Margin, Margin);
  return canvas.Painted();
}
Picture ParcelsOf(const House& house, const Treasure& treasure) {
  constexpr int Width = 984, Height = 450, Size = 400;
  Canvas canvas = PaintStrip("station", Width, Height, Width);
  canvas.Lay(HeapOf(house, treasure, Size, Size), Width - 34 - Size, (Height - Size) / 2);
  return canvas.Painted();
}

void AddPacks(Worklist& list, const Tables& tables) {
  std::map<std::string, Bundle> parcels;
  std::map<std::string, Treasure> packs;
  std::map<std::string, std::string> recipes;
  for (const auto& [id, row] : tables.Read("IAPPackContent")) {
    const std::string pack = row.at("IAPPackId"), parcel = Format("{0}_{1}", pack, row.at("Layer"));
    parcels[parcel].Add(NumberIn(row, "RewardTypeId"), NumberIn(row, "RewardAmount"), NumberIn(row, "RewardContentId"));
    recipes[parcel] += Joined(row);
    Bundle all{packs[pack]};
    all.Add(NumberIn(row, "RewardTypeId"), NumberIn(row, "RewardAmount"), 0);
    packs[pack] = all.money;
  }
  for (const auto& [name, bundle] : parcels)
    list.push_back(PictureTask("IAPPack/" + name, recipes[name], [bundle](const House& house) { return ParcelOf(house, bundle); }));
  for (auto& [pack, heap] : packs) {
    heap.isPresent = true;
    AddHeap(list, "IAPPack/Icon/" + pack, heap);
    const std::string recipe = Format("{0} {1} {2}", heap.gems, heap.coins, heap.tickets);
    list.push_back(PictureTask("IAPPack/Title/" + pack, recipe, [heap](const House& house) { return ParcelsOf(house, heap); }));
  }
}

void AddGoals(Worklist& list, const Tables& tables) {
  for (const auto& [id, row] : tables.Read("ContestGoal")) {
    const Treasure money{NumberIn(row, "RewardGem"), NumberIn(row, "RewardCoin"), NumberIn(row, "RewardTicket")};
    const auto draw = [bundle = Bundle{money, NumberIn(row, "RewardProduct")}](const House& house) { return PictureOf(house, bundle); };
    list.push_back(PictureTask(Format("ContestGoal/{0}", id), Joined(row), draw));
  }
}

const Adds currencies(AddCurrencies), deals(AddDeals), packs(AddPacks), goals(AddGoals);

}  // namespace
