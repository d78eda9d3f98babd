#include "base/Require.h"
#include "console/DebugCommands.h"
#include "events/book/BookOfTreasureService.h"
#include "events/stickers/StickersService.h"
#include "events/treasure/EndlessTreasureService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shop/IAPPackService.h"
#include "startup/LevelService.h"

namespace {

using Pellida::BookOfTreasureEvent::BookOfTreasureService;
using Pellida::EndlessTreasureEvent::EndlessTreasureService;
constexpr auto SlideOut = DebugViewModel::Then::SlideOut;

void FillAlbum(int albumId) {
  const auto stickers = Service<StickersService>().Get();
  Require(stickers && stickers->AlbumOf(albumId), "the sample book has this album");
  stickers->GiveAlbum(albumId);
}

void GiveStickerPoints(int points) {
  GameManager::Instance()->Give(RewardType::StickerPoint, points, TransactionPlace::StickerExchange);
}

}  // namespace

void AddEventCommands(DebugViewModel& console) {
  console.AddNumberButton("cheat finiah album (album id)", FillAlbum);
  const auto openCabinet = [](int id) { Service<EndlessTreasureService>()->CheatEnableEndlessTreasure(id); };
  console.AddNumberButton("Unlock Endless Treasure (id)", openCabinet, SlideOut);
  console.AddNumberButton("add sticker points", GiveStickerPoints, SlideOut);
  const auto givePack = [](int count) { Service<StickersService>()->GivePack(TransactionPlace::IAP, count); };
  console.AddNumberButton("Sticker Gacha (amount)", givePack, SlideOut);
  console.AddButton("Unlock ALL Stickers", [] { Service<StickersService>()->GiveAllStickers(); }, SlideOut);
  console.AddButton("Lock All Stickers", [] { Service<StickersService>()->RemoveAllStickers(); }, SlideOut);
  console.AddButton("Level up", [] { Service<LevelService>()->CheatLevel(); }, SlideOut);
  console.AddButton("reNew IAP pack", [] { Service<IAPPackService>()->Refresh(true); }, SlideOut);
  for (const int tokens : {10, 40, 80}) {
    const auto give = [tokens] { Service<BookOfTreasureService>()->EarnTempToken(tokens); };
    console.AddButton(Format("added BOT Token {0}", tokens), give, SlideOut);
  }
  console.AddButton("reset BOT userdata", BookOfTreasureService::ResetUserData);
  console.AddButton("add Endless Treasure", [] { Service<EndlessTreasureService>()->CheatEnableEndlessTreasure(); }, SlideOut);
}
