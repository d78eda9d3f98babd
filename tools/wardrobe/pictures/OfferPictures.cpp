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
  list.push_back(PictureTask(file, recipe, [treasure](const House& house) { return HeapOf(house, treasure, ThumbnailSize, ThumbnailSize); }));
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
Picture DealBanner(const House& house, const Scene& scene) {
  Canvas canvas = Place(scene.place, 984, 360, 1000);
  AddPerson(canvas, house, scene.look, {700, -510}, 790);
  return canvas.Painted();
}
Picture HeapPicture(const House& house, const Treasure& treasure, int width, int height) {
  Canvas canvas = Place("studio", width, height, width > height * 2 ? 1000 : 420);
  const int size = int(float(height) * .82f);
  canvas.Lay(HeapOf(house, treasure, size, size), (width - size) / 2, (height - size) / 2);
  return canvas.Painted();
}

void AddDeals(Worklist& list, const Tables& tables) {
  std::map<int, const Words*> scenes;
  const auto rows = tables.Scenes();
  for (const auto& [id, row] : rows)
    if (row.at("kind") == "deal") scenes[NumberIn(row, "number")] = &row;
  for (const auto& [id, row] : tables.Read("DealTheme")) {
    const std::string picture = Format("DealTheme/{0}", id), banner = Format("DealTheme/Banner/{0}", id), icon = Format("DealTheme/Icon/{0}", id);
    if (const auto found = scenes.find(id); found != scenes.end()) {
      const Scene scene = SceneOf(*found->second);
      const std::string recipe = Joined(*found->second);
      list.push_back(PictureTask(picture, recipe, [scene](const House& house) { return DealPicture(house, scene); }));
      list.push_back(PictureTask(banner, recipe, [scene](const House& house) { return DealBanner(house, scene); }));
      list.push_back(PictureTask(icon, recipe, [scene](const House& house) { return PortraitOf(house, scene.look); }));
      continue;
    }
    const Treasure treasure{.gems = NumberIn(row, "Gem"), .coins = NumberIn(row, "Cash"), .tickets = NumberIn(row, "Ticket")};
    list.push_back(PictureTask(picture, Joined(row), [treasure](const House& house) { return HeapPicture(house, treasure, 960, 1080); }));
    list.push_back(PictureTask(banner, Joined(row), [treasure](const House& house) { return HeapPicture(house, treasure, 984, 360); }));
    AddHeap(list, icon, treasure);
  }
}

// ---- parcels in three parts, each with what lies in it
void AddPacks(Worklist& list, const Tables& tables) {
  std::map<std::string, Treasure> heaps;
  for (const auto& [id, row] : tables.Read("IAPPackContent")) {
    const std::string pack = row.at("IAPPackId");
    const int type = NumberIn(row, "RewardTypeId"), amount = NumberIn(row, "RewardAmount");
    for (const std::string& name : {Format("{0}_{1}", pack, row.at("Layer")), "Icon/" + pack}) {
      Treasure& heap = heaps[name];
      if (type == 1) heap.coins += amount;
      if (type == 2) heap.gems += amount;
      if (type == 3) heap.tickets += amount;
      heap.isPresent = name.starts_with("Icon");
    }
  }
  for (const auto& [name, heap] : heaps) AddHeap(list, "IAPPack/" + name, heap);
  for (const auto& [id, row] : tables.Read("IAPPack"))
    list.push_back(PictureTask(Format("IAPPack/Title/{0}", id), Joined(row),
                               [heap = heaps[Format("Icon/{0}", id)]](const House& house) { return HeapPicture(house, heap, 984, 480); }));
}

// ---- goals: a product, where there is one, and what comes with it
void AddGoals(Worklist& list, const Tables& tables) {
  for (const auto& [id, row] : tables.Read("ContestGoal")) {
    const Treasure treasure{.gems = NumberIn(row, "RewardGem"), .coins = NumberIn(row, "RewardCoin"), .tickets = NumberIn(row, "RewardTicket")};
    const auto draw = [treasure, product = NumberIn(row, "RewardProduct")](const House& house) {
      if (product == 0) return HeapOf(house, treasure, ThumbnailSize, ThumbnailSize);
      constexpr int Wide = 230, Small = 170;
      Canvas canvas({ThumbnailSize, ThumbnailSize});
      canvas.Lay(Scaled(ThumbnailOf(house, house.tables.orders.at(product)), Wide, Wide), 0, ThumbnailSize - Wide);
      canvas.Lay(HeapOf(house, treasure, Small, Small), ThumbnailSize - Small, 0);
      return canvas.Painted();
    };
    list.push_back(PictureTask(Format("ContestGoal/{0}", id), Joined(row), draw));
  }
}

const Adds currencies(AddCurrencies), deals(AddDeals), packs(AddPacks), goals(AddGoals);

}  // namespace
