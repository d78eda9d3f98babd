#include "events/stickers/SampleStickers.h"

#include <algorithm>

#include "events/stickers/StickersService.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "shell/TimeManager.h"

using namespace Tovani::KIV::DB;

static void PutBook(StickerTables tables, UserStickerData stickers) {
  Player().SetUserLevel(12);
  Player().SetUserStickerData(std::move(stickers));
  Service<StickersService>() = std::make_shared<StickersService>();
  Service<StickersService>()->Setup(std::move(tables));
}

void SampleStickers::Fill() {
  static constexpr const char* titles[] = {  // as their pictures show them
      "Tiger on the Sofa", "Zebra in a Hurry", "Leopard before Coffee", "Giraffe in Row Three", "Snake with Good Manners",
      "The Moths Did It", "Six Lemons and No Tea", "What the Ants Wanted", "The Good Tablecloth", "Cherry Count",
      "Somebody Brought Papaya", "Jam on the Guest List"};
  const DateTime now = TimeManager::Instance()->CurrentTime();
  StickerTables tables;
  tables.StickerSeason = {std::make_shared<StickerSeason>(StickerSeason{1, "The Sample Book", now, now.AddDays(23)})};
  tables.StickerAlbum = {std::make_shared<StickerAlbum>(StickerAlbum{1, 1, "Prints That Bite", "#F3D9B1"}),
                         std::make_shared<StickerAlbum>(StickerAlbum{2, 1, "Picnic with Witnesses", "#F8E7A6"})};
  for (int i = 0; i < int(std::size(titles)); ++i)
    tables.Sticker.push_back(std::make_shared<Sticker>(Sticker{i + 1, 1 + i / 6, titles[i], 1 + i % 5}));
  tables.StickerAlbumReward = {{1, 1, int(RewardType::Coin), 0, 300}, {2, 1, int(RewardType::Ticket), 0, 1},
                               {3, 2, int(RewardType::Gem), 0, 5}};
  tables.StickerSeasonReward = {{1, 1, int(RewardType::Coin), 0, 2500}, {2, 1, int(RewardType::Gem), 0, 60},
                                {3, 1, int(RewardType::Ticket), 0, 5}};
  const auto row = [](int id, int price, RewardType type, int amount) {
    return StickerExchange{id, int(RewardType::StickerPoint), 0, price, int(type), 0, amount};
  };
  tables.StickerExchange = {row(1, 6, RewardType::Sticker, 3), row(2, 14, RewardType::Sticker, 9), row(3, 8, RewardType::Ticket, 1),
                            row(4, 20, RewardType::Ticket, 2), row(4, 20, RewardType::Gem, 10)};
  PutBook(std::move(tables), {{1, 2, 3, 3, 3, 4, 5, 6, 7, 9, 9, 10}, "[7]", {1}, false, 12});
}

void SampleStickers::FillToTry() {
  constexpr const char* colors[] = {"#0000FF", "#00FF00", "#FF0000", "#FFEB04", "#00FFFF", "#FF00FF"};
  constexpr int InAlbum = 9, MostStars = 5, Offers = 3, Prize = 25, Days = 106;
  StickerTables tables;
  const DateTime now = TimeManager::Instance()->CurrentTime();
  tables.StickerSeason = {std::make_shared<StickerSeason>(StickerSeason{1, "Testing Stickers", now, now.AddDays(Days)})};
  for (const auto type : {RewardType::Gem, RewardType::Coin, RewardType::Ticket})
    tables.StickerSeasonReward.push_back({int(tables.StickerSeasonReward.size()) + 1, 1, int(type), 0, Prize, 1});
  for (int i = 0; i < int(std::size(colors)); ++i) {
    const int id = i + 1;
    tables.StickerAlbum.push_back(std::make_shared<StickerAlbum>(StickerAlbum{id, 1, Format("Test Title {0}", id), colors[i]}));
    tables.StickerAlbumReward.push_back({i * id + 1, id, int(RewardType::Gem), 0, 50});
    tables.StickerAlbumReward.push_back({i * id + 2, id, int(RewardType::Coin), 0, 100});
    for (int sticker = i * InAlbum; sticker < id * InAlbum; ++sticker)
      tables.Sticker.push_back(std::make_shared<Sticker>(Sticker{sticker, id, Format("Sticker {0}", sticker), std::min(id, MostStars)}));
  }
  for (int id = 1; id <= Offers; ++id)
    for (const auto& [type, amount] : {std::pair(RewardType::Gem, 150), std::pair(RewardType::Coin, 200)})
      tables.StickerExchange.push_back({id, int(RewardType::StickerPoint), 0, 150 * id, int(type), 0, amount * id});
  PutBook(std::move(tables), {{}, "", {}, false, 150});
}
