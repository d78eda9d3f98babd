#include "events/treasure/EndlessTreasureService.h"

#include "events/ladder/LadderTables.h"
#include "events/treasure/EndlessTreasureTables.h"
#include "shell/EventFiles.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/TimeManager.h"
#include "shop/IAPService.h"
#include "startup/Entrance.h"

namespace Pellida::EndlessTreasureEvent {

static const At<GameMoment::PlayerIsKnown> playerIsKnown([] {
  Service<EndlessTreasureService>() = std::make_shared<EndlessTreasureService>();
  Service<EndlessTreasureService>()->Init();
});
static const At<GameMoment::FirstResult> firstResult([] { Service<EndlessTreasureService>()->Init(); });
static const Delivery delivery(
    EndlessTreasureService::FeatureName, [](const Order& order) { Service<EndlessTreasureService>()->Deliver(order); },
    Delivery::Ask<EndlessTreasureService>);

namespace {

std::shared_ptr<TreasureLadder> LadderOf(const EndlessTreasure& treasure, const EndlessTreasureTables& tables) {
  const auto ladder = ReadLadder<TreasureLadder>(
      treasure, tables.EndlessTreasureContent, tables.Texts, [](const auto& row) { return row.EndlessTreasureId; },
      [](const auto& row) { return LadderContent{.Id = row.EndlessTreasureContentId, .Sku = row.SKU}; });
  ladder->BGPath = treasure.BGPath(), ladder->IconPath = treasure.IconPath();
  return ladder;
}

}  // namespace

void EndlessTreasureService::Init() {
  using Tag = FirebaseRemoteConfigService::Tag;
  const int version = EventFiles::Version(Tag::EndlessTreasure_VERSION, Tag::EndlessTreasure_DEBUG_VERSION);
  EventFiles::Fetch<EndlessTreasureTables>(FeatureName, version, Weakly(this, [this](std::shared_ptr<EndlessTreasureTables> tables) {
    if (!tables) return;
    const auto ladderOf = [&](const EndlessTreasure& treasure) { return LadderOf(treasure, *tables); };
    OfferWithPictures(tables->EndlessTreasure, ladderOf, Weakly(this, [this, tables] { SetUp(*tables); }));
  }));
}

void EndlessTreasureService::SetUp(const EndlessTreasureTables& tables) {
  tables_ = std::make_shared<EndlessTreasureTables>(tables);
  current_.clear(), EndlessTreasureTobeNotified_.clear();
  for (const EndlessTreasure& treasure : tables.EndlessTreasure) {
    const bool isCurrent = TimeManager::Instance()->IsBetween(treasure.StartTime, treasure.EndTime);
    if (isCurrent) Offer(LadderOf(treasure, tables));
    else if (Player().EndlessTreasure.contains(ToText(treasure.EndlessTreasureId))) LadderOf(treasure, tables)->GiveWhatWasPaidFor();
  }
  OnPropertyChanged<&EndlessTreasureService::EndlessTreasureTobeNotified>();
}

void EndlessTreasureService::Offer(const std::shared_ptr<TreasureLadder>& treasure) {
  treasure->Begin();
  current_.push_back(treasure);
  const auto level = LadderSetting(tables_->EndlessTreasureConfig, EndlessTreasureConfigTag::UnlockLevel);
  if (level && Player().UserLevel() >= *level && treasure->NextLevel() > 0)
    EndlessTreasureTobeNotified_.push_back(treasure);
}

// ---- what a drawer costs

Order EndlessTreasureService::OrderOf(const Ladder& treasure, const LadderContent& level) {
  IAPObject sold;
  sold.Id = level.Id, sold.IAPType = IAPType::EndlessTreasure, sold.Sku = level.Sku, sold.Price = IAPObject::PriceIn(level.Sku);
  return {FeatureName, sold, treasure.Name, treasure.Id};
}

std::optional<Order> EndlessTreasureService::WhatIsSoldAs(const std::string& sku) const {
  for (const auto& treasure : current_)
    for (const LadderContent& content : treasure->ContentList)
      if (content.Sku == sku) return OrderOf(*treasure, content);
  return std::nullopt;
}

// The tables may not be here yet: then the rest of the level follows with them.
void EndlessTreasureService::Deliver(const Order& order) {
  PlayersSteps<&UserData::EndlessTreasure>::Unlock(order.Tier, order.Id);
  for (const auto& treasure : current_)
    if (treasure->Id == order.Tier) return treasure->Begin();
  if (!tables_) return;
  for (const EndlessTreasure& over : tables_->EndlessTreasure)
    if (over.EndlessTreasureId == order.Tier) LadderOf(over, *tables_)->GiveWhatWasPaidFor();
}

// ---- for developers

bool EndlessTreasureService::IsCurrent(int id) const {
  return std::ranges::any_of(current_, [id](const auto& treasure) { return treasure->Id == id; });
}

void EndlessTreasureService::CheatEnableEndlessTreasure(int id) {
  if (!tables_ || IsCurrent(id)) return;
  for (const EndlessTreasure& treasure : tables_->EndlessTreasure)
    if (treasure.EndlessTreasureId == id) Offer(LadderOf(treasure, *tables_));
  OnPropertyChanged<&EndlessTreasureService::EndlessTreasureTobeNotified>();
}

void EndlessTreasureService::CheatEnableEndlessTreasure() {
  if (!tables_) return;
  for (const EndlessTreasure& treasure : tables_->EndlessTreasure) CheatEnableEndlessTreasure(treasure.EndlessTreasureId);
}

}  // namespace Pellida::EndlessTreasureEvent
