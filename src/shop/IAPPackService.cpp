#include "shop/IAPPackService.h"

#include <algorithm>
#include <stdexcept>

#include "base/Contains.h"
#include "base/Format.h"
#include "base/Json.h"
#include "core/extensions/Random.h"
#include "data/AppDataService.h"
#include "data/db/IAPPack.h"
#include "data/db/IAPPackContent.h"
#include "player/UserDataService.h"
#include "player/UserPreferenceService.h"
#include "rewards/PayOut.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/ResourcesManager.h"
#include "shell/ServiceManager.h"
#include "shell/TimeManager.h"
#include "shop/IAPService.h"
#include "startup/Entrance.h"

static const At<GameMoment::PlayerIsKnown> playerIsKnown([] { Service<IAPPackService>() = std::make_shared<IAPPackService>(); });
static const At<GameMoment::GameBegins> gameBegins([] { Service<IAPPackService>()->Refresh(); });
static const At<GameMoment::FirstResult> firstResult([] {
  if (const auto packs = Service<IAPPackService>().Get()) packs->Refresh();
});

namespace {

using Tovani::KIV::DB::IAPPack;
constexpr std::string_view FeatureName = "IAPPack";

std::shared_ptr<IAPPack> PackOf(int id) {
  const auto packs = Service<AppDataService>()->GetIAPPackList();
  const auto pack = std::ranges::find(packs, id, &IAPPack::IAPPackId);
  return pack == packs.end() ? nullptr : *pack;
}

std::optional<int> LayerOf(const IAPPack& pack, const std::string& sku) {
  if (pack.Sku == sku) return 0;
  for (const auto& content : pack.IAPPackContent())
    if (content->Sku == sku) return content->Layer;
  return std::nullopt;
}

const Delivery delivery(std::string(FeatureName), [](const Order& order) { Service<IAPPackService>()->BuyPack(order.Id, order.Tier); },
                        [](const std::string& sku) -> std::optional<Order> {
                          for (const auto& pack : Service<AppDataService>()->GetIAPPackList())
                            if (const auto layer = LayerOf(*pack, sku))
                              return Order(std::string(FeatureName), *pack->GetIAPObject(*layer, sku), pack->LName(), *layer);
                          return std::nullopt;
                        });

std::vector<std::string> PicturesOf(const IAPPack& pack) {
  std::vector<std::string> paths{pack.BGPath(), pack.IconPath()};
  for (const auto& content : pack.IAPPackContent())
    if (!Contains(paths, content->Image())) paths.push_back(content->Image());
  return paths;
}

}  // namespace

TimeSpan UserIAPPackObject::TimeLeft() const { return EndDate - TimeManager::Instance()->CurrentTime(); }

IAPPackService::Pack IAPPackService::GetUserData() {
  const auto pack = std::make_shared<::UserIAPPackObject>();
  if (!JsonText(Service<UserPreferenceService>()->GetString(FeatureName)).Root().Read(*pack)) return nullptr;
  pack->IAPPack = PackOf(pack->IAPPackId);
  return pack->IAPPack ? pack : nullptr;
}

IAPPackService::Pack IAPPackService::CreateRandomIAPPack() {
  auto packs = Service<AppDataService>()->GetIAPPackList();
  std::erase_if(packs, [](const auto& pack) { return pack->IAPPackId == 0; });
  if (packs.empty()) return nullptr;
  const auto row = packs[std::size_t(Random::Range(0, int(packs.size())))];
  return std::make_shared<::UserIAPPackObject>(row->IAPPackId, TimeManager::Instance()->CurrentTime().AddHours(row->Duration), false, row);
}

// One that would stay longer than it lasts has begun while the machine's clock was wrong.
static bool IsOn(const UserIAPPackObject& pack) {
  return pack.TimeLeft().ticks >= 0 && pack.TimeLeft().TotalHours() < pack.IAPPack->Duration + 1;
}

void IAPPackService::Refresh(bool forceRenew) {
  if (const Pack saved = GetUserData(); saved && !forceRenew && IsOn(*saved)) return TryEnableFeature(saved);
  const auto areOn = Service<FirebaseRemoteConfigService>()->GetConfigValueByTag(FirebaseRemoteConfigService::Tag::ENABLE_IAPPack);
  const Pack next = forceRenew || areOn.BooleanValue() ? CreateRandomIAPPack() : nullptr;
  pack_ = nullptr;
  if (!next) return;
  const auto offer = Weakly(this, [this, next](bool) { TryEnableFeature(next); });  // with or without its pictures
  ResourcesManager::Instance()->Load(PicturesOf(*next->IAPPack), offer, [](auto, auto) {});
}

bool IAPPackService::IsEnable() const { return Player().UserLevel() > 1; }

// A pack that nobody may see isn't kept: there will be another one.
void IAPPackService::TryEnableFeature(Pack pack) {
  pack_ = std::move(pack);
  if (!IsEnable()) return;
  Save();
  OnPropertyChanged<&IAPPackService::UserIAPPackObject>();
}

void IAPPackService::Save() const { Service<UserPreferenceService>()->SetString(FeatureName, ToJson(*pack_)); }

void IAPPackService::BuyPack(int packId, int layer) {
  const auto pack = PackOf(packId);
  if (!pack) throw std::invalid_argument(Format("There is no pack {0}.", packId));
  std::vector<RewardData> rewards;
  for (const auto& content : pack->IAPPackContent())
    if (layer == 0 || content->Layer == layer) rewards.push_back(content->RewardData());
  if (!rewards.empty()) PayOut(TransactionPlace::IAPPack, rewards);
  if (!pack_ || pack_->IAPPackId != packId) return;
  pack_->IsPurchased = true;
  Save();
  OnPropertyChanged<&IAPPackService::UserIAPPackObject>();
}
