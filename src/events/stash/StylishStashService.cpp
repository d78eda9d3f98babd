#include "events/stash/StylishStashService.h"

#include <algorithm>

#include "base/Contains.h"
#include "base/Parse.h"
#include "core/extensions/CollectionExtensions.h"
#include "data/GlobalNamingText.h"
#include "player/UserDataService.h"
#include "rewards/PayOut.h"
#include "shell/EventFiles.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "shop/IAPService.h"
#include "startup/StartContent.h"
#include "ui/BasicRewardPopupView.h"
#include "ui/UIViewController.h"

static const StartContent stash("DownloadStylishStash", 6, 25, [](auto done) {
  Service<StylishStashService>() = std::make_shared<StylishStashService>();
  Service<StylishStashService>()->DownloadJson(done);
});
static const Delivery delivery("StylishStash", [](const Order& order) { Service<StylishStashService>()->Deliver(order); },
                               Delivery::Ask<StylishStashService>);

namespace {

constexpr int DefaultMaxGem = 500;
constexpr const char* Reached[] = {"stylish_stash_reach_min", "stylish_stash_reach_max"};  // told once for each box

bool HasLevel(int level) { return Player().UserLevel() >= level; }

}  // namespace

void StylishStashService::DownloadJson(std::function<void()> done) {
  using Tag = FirebaseRemoteConfigService::Tag;
  const int version =
      EventFiles::Version(Tag::STYLISH_STASH_VERSION, Tag::STYLISH_STASH_DEVELOPMENT_VERSION, GameManager::UseDevelopmentAppDb);
  EnableStylishStash = Service<FirebaseRemoteConfigService>()->GetConfigStringValueByTag(Tag::ENABLE_STYLISH_STASH) == "1";
  if (version < 1) return done();
  EventFiles::Fetch<StylishStashTables>("GemStash", version, [self = Ref(this), done = std::move(done)](const auto& tables) {
    if (self && tables) self->Setup(std::move(*tables));
    done();
  });
}

void StylishStashService::Setup(StylishStashTables tables) {
  stashes_ = std::move(tables.StylishStash);
  config_ = {};
  const std::pair<std::string_view, int*> values[] = {
      {"unlockLevel", &config_.unlockLevel}, {"gemEarnChallenge", &config_.gemEarnChallenge},
      {"gemEarnPurchaseNewItem", &config_.gemEarnPurchaseNewItem}, {"gemEarnClientRequest", &config_.gemEarnClientRequest}};
  for (const auto& row : tables.StylishStashConfig)
    for (const auto& [key, value] : values)
      if (row.Key == key) *value = ParseInt(row.Value).value_or(0);
  CheckAndUpdateStylishStash();
  OnPropertyChanged<&StylishStashService::IsThere>();
}

bool StylishStashService::IsThere() const { return EnableStylishStash && current_ && HasLevel(config_.unlockLevel); }

const StylishStash* StylishStashService::Find(int id) const {
  const auto found = std::ranges::find(stashes_, id, &StylishStash::Id);
  return found == stashes_.end() ? nullptr : &*found;
}

// One that is being paid for stays.
void StylishStashService::CheckAndUpdateStylishStash() {
  current_ = Find(Player().CurrentStylishStashId());
  if (!current_ || (GetRemainingTime().ticks <= 0 && !IAPService::IsPurchasing())) UpdateToNextStash();
}

void StylishStashService::UpdateToNextStash() {
  const StylishStash* next = current_ ? Find(current_->NextId) : nullptr;
  current_ = next ? next : Find(1);
  if (!current_) return;
  Player().SetCurrentStylishStashId(current_->Id);
  Player().SetLastStylishStashStartDate(TimeManager::Instance()->CurrentTime());
  Player().SetStashGem(0);
  Player().Save(false);
  OnPropertyChanged<&StylishStashService::IsThere>();
}

DateTime StylishStashService::Ends() const { return Player().LastStylishStashStartDate().AddHours(current_ ? current_->Duration : 0); }
TimeSpan StylishStashService::GetRemainingTime() const { return Ends() - TimeManager::Instance()->CurrentTime(); }

bool StylishStashService::HasFirstReward() const {
  return current_ && !Contains(Player().StylishStashBoughtIdList, current_->Id);
}
bool StylishStashService::IsFull() const { return current_ && Player().StashGem() >= current_->MaxGem; }
bool StylishStashService::CanBuy() const { return current_ && Player().StashGem() >= current_->MinGem; }

int StylishStashService::GetGemEarnedPerAction(StylishStashActionEnum action) const {
  switch (action) {
    case StylishStashActionEnum::EnterChallenge: return config_.gemEarnChallenge;
    case StylishStashActionEnum::NewItem: return config_.gemEarnPurchaseNewItem;
    case StylishStashActionEnum::ClientRequest: return config_.gemEarnClientRequest;
    case StylishStashActionEnum::None: break;
  }
  return Config().gemEarnChallenge;
}

void StylishStashService::AddStashGem(StylishStashActionEnum action) {
  const auto service = Service<StylishStashService>().Get();
  if (service && service->EnableStylishStash) service->AddStashGem(service->GetGemEarnedPerAction(action));
}

int StylishStashService::AddStashGem(int gems) {
  CheckAndUpdateStylishStash();  // nothing is saved in a box whose time is over
  const int saved = std::min(gems, (current_ ? current_->MaxGem : DefaultMaxGem) - Player().StashGem());
  if (!HasLevel(config_.unlockLevel) || saved < 1) return 0;
  Player().SetStashGem(Player().StashGem() + saved);
  Player().Save(false);
  if (CanBuy()) Service<UserDataService>()->LogFirstStat(Reached[0]);
  if (IsFull()) Service<UserDataService>()->LogFirstStat(Reached[1]);
  if (std::exchange(newGems_, newGems_ + saved) == 0)
    GameManager::Instance()->DelayFrame(1, Weakly(this, [this] { ShowStashGemAnimation(); }));
  return saved;
}

void StylishStashService::ShowStashGemAnimation() {
  const auto texts = GlobalNamingText::InUse();
  const std::string box = current_ ? texts->Read(Format("StylishStashTitle{0}", current_->Id)) : texts->StylishStashTitle();
  UIViewController::Instance().LoadView<BasicRewardPopupView>([gems = std::exchange(newGems_, 0), box](auto&, auto& popup) {
    popup.SavedIn = box;
    popup.Init(CurrencyType::STASH_GEM, gems);
  });
}

Order StylishStashService::OrderOf(const StylishStash& stash, int gems) {
  IAPObject sold;
  sold.Id = 1, sold.IAPType = IAPType::STYLISHSTASH, sold.Sku = stash.EventSku, sold.Price = stash.Price;
  return {"StylishStash", sold, "", stash.Id, {{RewardType::Gem, gems}}};
}
Order StylishStashService::OrderOfGems() const { return OrderOf(*current_, Player().StashGem()); }

// It was full enough to be bought, whatever the record says now.
std::optional<Order> StylishStashService::WhatIsSoldAs(const std::string& sku) const {
  const auto stash = std::ranges::find(stashes_, sku, &StylishStash::EventSku);
  return sku.empty() || stash == stashes_.end() ? std::nullopt : std::optional(OrderOf(*stash, stash->MinGem));
}

// Gems that came while the store worked are hers as well.
void StylishStashService::Deliver(const Order& order) {
  const StylishStash* bought = Find(order.Tier);
  const bool isCurrent = bought && bought == current_;
  const int noted = order.Goods.empty() ? 0 : order.Goods[0].Amount, gems = isCurrent ? std::max(noted, Player().StashGem()) : noted;
  std::vector<RewardData> goods{{RewardType::Gem, gems}};
  auto& opened = Player().StylishStashBoughtIdList;
  if (bought && !Contains(opened, bought->Id)) {
    goods.push_back({RewardType::Product, 1, bought->GiftProductId});
    opened.push_back(bought->Id);
    Player().NotifyPropertyFirebaseDirty<&UserData::StylishStashBoughtIdList>();
  }
  for (const char* marker : Reached) Player().FirstTimeStats.Remove(marker);
  Player().NotifyPropertyFirebaseDirty<&UserData::FirstTimeStats>();
  if (isCurrent) UpdateToNextStash();
  PayOut(TransactionPlace::StylishStash, goods);
  const bool wasFull = bought && gems >= bought->MaxGem;
  Service<StatisticsService>()->LogEvent(wasFull ? "stylish_stash_purchase_max" : "stylish_stash_purchase_min");
  Service<StatisticsService>()->LogEvent("stylish_stash_unlock");  // the next one
}
