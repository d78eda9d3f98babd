#include "challenges/BattleService.h"

#include "avatar/CharacterManager.h"
#include "base/Json.h"
#include "challenges/RequirementRows.h"
#include "core/extensions/CollectionExtensions.h"
#include "data/LookUp.h"
#include "data/db/Battle.h"
#include "data/db/BattleRequirement.h"
#include "data/db/Product.h"
#include "dressup/KeptOutfit.h"
#include "player/UsedProductService.h"
#include "player/UserDataService.h"
#include "shell/NetworkManager.h"

namespace DB = Tovani::KIV::DB;

namespace {
auto& Catalogue() { return *Service<AppDataService>()->Connection; }
}

std::vector<std::shared_ptr<DB::Battle>> BattleService::GetBattleList() const { return Catalogue().Table<DB::Battle>().ToList(); }
std::shared_ptr<DB::Battle> BattleService::GetBattle(int battleId) const { return FirstBy<&DB::Battle::BattleId>(Catalogue(), battleId); }

std::shared_ptr<DB::Battle> BattleService::GetNextBattle(int battleId) const {
  auto others = GetBattleList();
  std::erase_if(others, [&](const auto& battle) { return battle->BattleId == battleId; });
  return others.empty() ? GetBattle(battleId) : CollectionExtensions::GetRandom(others);
}

std::shared_ptr<DB::Battle> BattleService::GetCurrentPlayingBattle() const {
  const auto& player = Service<UserDataService>();
  if (const auto current = GetBattle(player->UserData->CurrentBattleId())) return current;
  const auto next = GetNextBattle(0);
  if (next) player->UpdateCurrentBattleId(next->BattleId);
  return next;
}

BattleService::Requirements BattleService::GetBattleRequirementListByBattleId(int battleId) const {
  return RequirementRows<DB::BattleRequirement>("battle", battleId, RequirementType::Requirement);
}
BattleService::Requirements BattleService::GetBattleBonusListByBattleId(int battleId) const {
  return RequirementRows<DB::BattleRequirement>("battle", battleId, RequirementType::Bonus);
}
BattleService::Requirements BattleService::GetBattleRestrictionListByBattleId(int battleId) const {
  return RequirementRows<DB::BattleRequirement>("battle", battleId, RequirementType::Restriction);
}

std::shared_ptr<BattleInfo> BattleService::CreateBattleInfo(const DB::Battle& battle, BattleStatus status, bool notifyUpdate) {
  auto info = std::make_shared<BattleInfo>(BattleInfo{.BattleId = battle.BattleId, .Status = status});
  if (notifyUpdate) OnPropertyChanged<&BattleService::BattleListChanged>();
  return info;
}

// A battle's way

BattleScore BattleService::ScoreOf(const std::vector<int>& productIds) {
  BattleScore::Look look;
  for (const int id : productIds) look.push_back(Service<AppDataService>()->GetProdcutByProdcutId(id));
  std::erase(look, nullptr);
  return BattleScore(look);
}

void BattleService::Submit(const DB::Battle& battle) const {
  const auto info = battle.BattleInfo();
  info->EquipmentMeta.EquippedProducts = CharacterManager::Instance()->GetEquippedItemIds();
  info->Score = ScoreOf(info->EquipmentMeta.EquippedProducts).GetCalculatedTotalScore(battle.BattleBonusList());
  Service<UserDataService>()->UpdateBattleInfo(info);
}

void BattleService::UnlockNextBattle(const DB::Battle& battle) {
  const auto& player = Service<UserDataService>();
  const auto worn = battle.BattleInfo()->EquipmentMeta.EquippedProducts;  // in the match; by now she has another pose
  KeptOutfit::Forget(Format("battle_{0}", battle.BattleId));
  player->UpdateBattleInfo(CreateBattleInfo(battle, BattleStatus::LOCK, false));
  player->UpdateCurrentBattleId(GetNextBattle(battle.BattleId)->BattleId);
  Service<UsedProductService>()->SetToUsedProduct(worn);
  player->RemoveRentedProduct(worn);
  OnPropertyChanged<&BattleService::BattleListChanged>();
}

// The server

void BattleService::PickBattleRecord(const DB::Battle& battle, std::function<void(std::optional<BattleLook>)> callBack) const {
  const PickBattleRequest request{.battle_id = battle.BattleId, .score = battle.BattleInfo()->Score};
  const auto answered = [callBack = std::move(callBack)](auto, const std::string& text) {
    std::optional<BattleLook> opponent;
    JsonText(text).Root().Read(opponent);
    callBack(std::move(opponent));
  };
  NetworkManager::Instance()->GetResponse(request, ToText(battle.BattleId), answered);
}

void BattleService::ActionSubmitBattle(const DB::Battle& battle) const {
  const auto info = battle.BattleInfo();
  const SubmitBattleRequest request{.battle_id = battle.BattleId, .user_name = Player().DisplayName(), .device_id = Player().UserId(),
                                    .score = info->Score, .meta = ToJson(ContestEntityEquipmentMeta{Player().EquippedProducts})};
  NetworkManager::Instance()->GetResponse(request, ToText(battle.BattleId), [info](auto, const std::string& text) {
    SubmitBattleReply reply;
    JsonText(text).Root().Read(reply);
    if (reply.success == "1") info->RecordId = reply.data.record_id;
  });
}
