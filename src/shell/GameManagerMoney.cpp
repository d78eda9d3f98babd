#include "base/Format.h"
#include "data/AppDataService.h"
#include "data/db/Product.h"
#include "events/book/BookOfTreasureService.h"
#include "events/collections/CollectionsService.h"
#include "events/stickers/StickersService.h"
#include "player/UserDataService.h"
#include "rewards/BuyProductCompletePopupView.h"
#include "rewards/Charge.h"
#include "rewards/CurrencyTool.h"
#include "rewards/RewardManager.h"
#include "rewards/Worth.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shell/StatisticsService.h"
#include "shell/TransactionLog.h"
#include "startup/LevelService.h"
#include "ui/BasicRewardPopupView.h"
#include "ui/UIViewController.h"

// Every change of what the player holds goes through here. The change itself comes first; logs, sounds and popups can fail
// without touching it.

namespace {

// Of a certain collection, or a pack that counts when it is opened.
int GiveCards(UserDataService& player, int collectionId, int amount, TransactionPlace place) {
  const auto collections = Service<Pellida::CollectionsEvent::CollectionsService>().Get();
  if (collectionId != 0) {
    const int needed = collections ? collections->ChangeSurplus(collectionId, amount, place) : amount;
    return player.AddToCollectionCardCount(collectionId, needed) ? needed : 0;
  }
  if (collections) collections->GivePack(place, amount);
  else LogError(Format("A pack of {0} cards can't be given at {1}", amount, place));
  return 0;
}

// A certain one, or a pack of them.
bool GiveStickers(int stickerId, int amount, TransactionPlace place) {
  const auto book = Service<StickersService>().Get();
  if (book && stickerId == 0) book->GivePack(place, amount);
  else if (book) book->GiveSticker(stickerId, amount);
  return book != nullptr;
}

bool GiveBookTokens(int amount) {
  const auto books = Service<Pellida::BookOfTreasureEvent::BookOfTreasureService>().Get();
  return books && books->EarnUserToken(amount, true);
}

// How much the player has more of it now.
int Grant(UserDataService& player, RewardType type, int contentId, int amount, TransactionPlace place) {
  if (const CurrencyType currency = CurrencyTool::GetCurrencyType(type); currency != CurrencyType::CURRENCY_NONE)
    return player.EarnCurrency(currency, amount, place);
  if (amount < 0) return LogError(Format("{0} {1} can't be given at {2}", amount, type, place)), 0;
  const auto added = [&](bool done) { return done ? amount : 0; };
  switch (type) {
    case RewardType::Product: return player.AddToOwnedItem({PieceOf({type, amount, contentId})}) ? 1 : 0;
    case RewardType::CollectionCard: return GiveCards(player, contentId, amount, place);
    case RewardType::SpinWheel: return added(player.AddToSpinWheelCount(contentId, amount));
    case RewardType::StickerPoint: return added(player.AddToStickerPoints(amount));
    case RewardType::Sticker: return added(GiveStickers(contentId, amount, place));
    case RewardType::BookOfTreasureToken: return added(GiveBookTokens(amount));
    case RewardType::None: return 0;
    default: return LogError(Format("{0} can't be given yet", type)), 0;
  }
}

bool Take(UserDataService& player, RewardType type, int amount, int contentId, TransactionPlace place, const std::string& meta) {
  switch (type) {
    case RewardType::CollectionCard: return player.AddToCollectionCardCount(contentId, -amount);
    case RewardType::SpinWheel: return player.AddToSpinWheelCount(contentId, -amount);
    case RewardType::StickerPoint: return player.AddToStickerPoints(-amount);
    default: return player.SpendCurrency(CurrencyTool::GetCurrencyType(type), amount, place, meta);
  }
}

void Record(RewardType type, std::string_view direction, int amount, TransactionPlace place, int contentId) {
  Safely("recording a transaction", [&] {
    if (const auto log = RewardManager::GetTransactionLog(type))
      log->LogToTransactionFile(Format("{0},{1},{2},{3},{4},{5}", type, direction, amount, place, RewardManager::Balance(type, contentId),
                                       contentId));
    Service<StatisticsService>()->LogEvent(ToText(type) + (direction == "in" ? "In" : "Out"),
                                                           {{"TransactionContext", ToText(place)}, {"AmountGained", ToText(amount)}});
  });
}

void ShowEarned(CurrencyType currency, int amount, const GameManager::Done& callBack) {
  UIViewController::Instance().LoadView<BasicRewardPopupView>([=](auto&, auto& popup) {
    popup.Init(currency, amount);
    popup.OnClosed += callBack;
  });
}

// A player who sees nothing goes on at once.
void ShowProduct(int productId, const GameManager::Done& callBack) {
  const auto catalogue = Service<AppDataService>().Get();
  const auto product = catalogue ? catalogue->GetProdcutByProdcutId(productId) : nullptr;
  if (!product) return callBack ? callBack() : void();
  UIViewController::Instance().LoadView<BuyProductCompletePopupView>([=](auto&, auto& popup) {
    popup.Init(product, true);
    popup.OnClosed += callBack;
  });
}

// Dressing people makes experienced.
bool IsForClothes(TransactionPlace place) {
  using enum TransactionPlace;
  return place == ChallengeDressup || place == ProductPreview || place == CareerDressup || place == RequestDressup;
}

void PlayPaid(RewardType type) {
  if (type == RewardType::Coin) SoundManager::Instance()->Play(SoundTag::BuyWithCash, true);
  if (type == RewardType::Gem) SoundManager::Instance()->Play(SoundTag::BuyWithGem, true);
}

}  // namespace

void GameManager::Give(CurrencyType reward, int value, TransactionPlace place, Done callBack, bool showPopup) {
  if (const RewardType type = RewardManager::GetRewardType(reward); type != RewardType::None)
    Give(type, value, place, std::move(callBack), showPopup);
}

void GameManager::Give(RewardType reward, int contentId, int amount, TransactionPlace place, Done callBack, bool showPopup) {
  const auto player = Service<UserDataService>().Get();
  const int given = player ? Grant(*player, reward, contentId, amount, place) : 0;
  if (given > 0) Record(reward, "in", given, place, contentId);
  const CurrencyType currency = CurrencyTool::GetCurrencyType(reward);
  if (showPopup && given > 0 && currency != CurrencyType::CURRENCY_NONE) ShowEarned(currency, given, callBack);
  else if (showPopup && given > 0 && reward == RewardType::Product) ShowProduct(PieceOf({reward, amount, contentId}), callBack);
  else if (callBack) callBack();
}

bool GameManager::SpendCurrency(CurrencyType type, int amount, TransactionPlace place, const SpendOptions& options) {
  return SpendCurrency(RewardManager::GetRewardType(type), amount, 0, place, options);
}

bool GameManager::SpendCurrency(RewardType type, int amount, int contentId, TransactionPlace place, const SpendOptions& options) {
  if (amount < 0) return ::LogError(Format("{0} {1} can't be spent at {2}", amount, type, place)), false;
  if (!RewardManager::CanSpendCurrency(type, amount, contentId)) {
    if (options.canShowNotEnough) ShowNotEnough({{type, amount, contentId}});
    return false;
  }
  if (options.checkOnly) return true;
  const auto player = Service<UserDataService>().Get();
  if (!Take(*player, type, amount, contentId, place, options.meta)) return false;
  Safely("a sound", [&] { PlayPaid(type); });
  Record(type, "out", amount, place, contentId);
  if (const auto levels = Service<LevelService>().Get(); levels && IsForClothes(place)) levels->AddXP(type, amount);
  return true;
}
