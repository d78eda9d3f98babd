#include "events/stickers/SampleStickers.h"

#include "events/stickers/StickersService.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "shell/TimeManager.h"

void SampleStickers::Fill() {
  using namespace Tovani::KIV::DB;
  static constexpr const char* titles[] = {"Tiger on the Sofa", "Zebra in a Hurry", "Leopard before Coffee", "Giraffe in Row Three",
                                           "Moth of the Month", "Fox without an Alibi"};
  const DateTime now = TimeManager::Instance()->CurrentTime();
  StickerTables tables;
  tables.StickerSeason = {std::make_shared<StickerSeason>(StickerSeason{1, "The Sample Book", now, now.AddDays(23)})};
  tables.StickerAlbum = {std::make_shared<StickerAlbum>(StickerAlbum{1, 1, "Prints That Bite", "#F3D9B1"}),
                         std::make_shared<StickerAlbum>(StickerAlbum{2, 1, "Picnic with Witnesses", "#F8E7A6"})};
  for (int i = 0; i < 12; ++i)
    tables.Sticker.push_back(std::make_shared<Sticker>(Sticker{i + 1, 1 + i / 6, titles[i % 6], 1 + i % 5}));
  tables.StickerAlbumReward = {{1, 1, int(RewardType::Coin), 0, 300}, {2, 1, int(RewardType::Ticket), 0, 1},
                               {3, 2, int(RewardType::Gem), 0, 5}};
  tables.StickerSeasonReward = {{1, 1, int(RewardType::Coin), 0, 2500}, {2, 1, int(RewardType::Gem), 0, 60},
                                {3, 1, int(RewardType::Ticket), 0, 5}};
  const auto row = [](int id, int price, RewardType type, int amount) {
    return StickerExchange{id, int(RewardType::StickerPoint), 0, price, int(type), 0, amount};
  };
  tables.StickerExchange = {row(1, 6, RewardType::Sticker, 3), row(2, 14, RewardType::Sticker, 9), row(3, 8, RewardType::Ticket, 1),
                            row(4, 20, RewardType::Ticket, 2), row(4, 20, RewardType::Gem, 10)};

  Player().SetUserLevel(12);
  Player().SetUserStickerData({{1, 2, 3, 3, 3, 4, 5, 6, 7, 9, 9, 10}, "[7]", {1}, false, 12});
  Service<StickersService>() = std::make_shared<StickersService>();
  Service<StickersService>()->Setup(std::move(tables));
}
