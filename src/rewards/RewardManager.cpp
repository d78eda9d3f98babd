#include "rewards/RewardManager.h"

#include <map>

#include "base/Contains.h"
#include "events/collections/CollectionsTool.h"
#include "player/UserDataService.h"
#include "shell/ProjectPath.h"
#include "shell/ServiceManager.h"
#include "shell/TransactionLog.h"
#include "ui/AtlasManager.h"

using Pellida::CollectionsEvent::CollectionsTool;

std::shared_ptr<Sprite> RewardManager::GetThumbnailSprite(RewardType type, int contentId) {
  static const std::map<RewardType, std::string_view> sprites = {
      {RewardType::Coin, MainUIAtlas::Coins}, {RewardType::Gem, MainUIAtlas::Gems}, {RewardType::Ticket, MainUIAtlas::Tickets},
      {RewardType::Product, MainUIAtlas::CategoryDresses}, {RewardType::CollectionCard, MainUIAtlas::CollectionCard},
      {RewardType::SpinWheel, MainUIAtlas::GiftBox}, {RewardType::BookOfTreasureToken, MainUIAtlas::StarFilled},
      {RewardType::Sticker, "sticker_hud_icon"}, {RewardType::StickerPoint, "button"}};
  const auto& atlas = *AtlasManager::Instance()->MainUIAtlas;
  if (type == RewardType::CollectionCard && contentId > 0) return CollectionsTool::LoadCardSpriteByDesign(contentId);
  const auto found = sprites.find(type);
  return found == sprites.end() ? nullptr : atlas.GetSprite(found->second);
}

int RewardManager::Balance(RewardType type, int contentId) {
  const auto player = Service<UserDataService>().Get();
  if (!player || !player->UserData) return 0;
  const UserData& record = *player->UserData;
  switch (type) {
    case RewardType::Coin: return record.Coin();
    case RewardType::Gem: return record.Gem();
    case RewardType::Ticket: return record.Ticket();
    case RewardType::CollectionCard: return player->GetCollectionCardCount(contentId);
    case RewardType::SpinWheel: return player->GetSpinWheelCount(contentId);
    case RewardType::StickerPoint: return record.UserStickerData().StickerPoints;
    default: return 0;
  }
}

bool RewardManager::CanSpendCurrency(RewardType type, int amount, int contentId) {
  static constexpr RewardType counted[] = {RewardType::Coin, RewardType::Gem, RewardType::Ticket, RewardType::CollectionCard,
                                           RewardType::SpinWheel, RewardType::StickerPoint};
  return Contains(counted, type) && amount >= 0 && Balance(type, contentId) >= amount;
}

std::shared_ptr<TransactionLog> RewardManager::GetTransactionLog(RewardType type) {
  static const std::map<RewardType, std::string> names = {{RewardType::Coin, "CoinTransactionLog"}, {RewardType::Gem, "GemTransactionLog"},
      {RewardType::Ticket, "TicketLog"}, {RewardType::CollectionCard, "CollectionCardLog"}, {RewardType::SpinWheel, "SpinWheelLog"}};
  static std::map<std::string, std::shared_ptr<TransactionLog>> logs;  // by path
  const auto name = names.find(type);
  if (name == names.end()) return nullptr;
  const std::string path = ProjectPath::SAVE_PATH() + name->second + ".dk";
  auto& log = logs[path];
  if (!log) {
    log = std::make_shared<TransactionLog>(name->second, path);
    log->Init({"date", "currency type", "in/out", "amount", "from", "balance", "contentId"});
  }
  return log;
}
