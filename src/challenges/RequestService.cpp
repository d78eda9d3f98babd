#include "challenges/RequestService.h"

#include "avatar/CharacterManager.h"
#include "base/Contains.h"
#include "base/RandomId.h"
#include "challenges/RequirementRows.h"
#include "core/extensions/CollectionExtensions.h"
#include "data/LookUp.h"
#include "data/db/Product.h"
#include "data/db/Request.h"
#include "data/db/RequestRequirement.h"
#include "data/db/RequestReward.h"
#include "data/db/RequestScoring.h"
#include "data/db/RequestStar.h"
#include "dressup/KeptOutfit.h"
#include "events/stash/StylishStashService.h"
#include "events/wheel/DailyWheelView.h"
#include "player/UsedProductService.h"
#include "player/UserDataService.h"
#include "player/UserPreferenceService.h"
#include "rewards/Charge.h"
#include "rewards/Money.h"
#include "rewards/PayOut.h"
#include "shell/EventController.h"
#include "shell/GameManager.h"
#include "startup/LevelService.h"

namespace DB = Tovani::KIV::DB;

namespace {

constexpr std::string_view FoundBonuses = "RequestHiddenTagList";

auto& Catalogue() { return *Service<AppDataService>()->Connection; }
auto& Preferences() { return Service<UserPreferenceService>(); }

// The wheel comes first, and all else when it closes. She is owed it from the beginning.
void PayOutByTheWheel(std::vector<RewardData> rewards) {
  constexpr auto Place = TransactionPlace::RequestResult;
  const auto wheel = std::ranges::find(rewards, RewardType::SpinWheel, &RewardData::RewardType);
  if (wheel == rewards.end()) return PayOut(Place, rewards);
  const int tier = wheel->ContentId;
  rewards.erase(wheel);
  const std::string payment = RandomId();
  Owe(Place, rewards, payment);
  GameManager::Instance()->Give(RewardType::SpinWheel, tier, 1, Place);
  DailyWheelView::OpenFor(tier, [payment] { PayOutPayment(payment); });
}

}  // namespace

std::shared_ptr<DB::Request> RequestService::GetRequest(int requestId) const {
  return FirstBy<&DB::Request::RequestId>(Catalogue(), requestId);
}

RequestService::List<DB::RequestRequirement> RequestService::GetRequestRequirementListByRequestId(int requestId) const {
  return RequirementRows<DB::RequestRequirement>("request", requestId, RequirementType::Requirement);
}
RequestService::List<DB::RequestRequirement> RequestService::GetRequestBonusListByRequestId(int requestId) const {
  return RequirementRows<DB::RequestRequirement>("request", requestId, RequirementType::Bonus);
}
RequestService::List<DB::RequestRequirement> RequestService::GetRequestRestrictionListByRequestId(int requestId) const {
  return RequirementRows<DB::RequestRequirement>("request", requestId, RequirementType::Restriction);
}

std::shared_ptr<RequestInfo> RequestService::CreateRequestInfo(const DB::Request& request, RequestStatus status, bool notifyUpdate) {
  auto info = std::make_shared<RequestInfo>(RequestInfo{.RequestId = request.RequestId, .Status = status});
  if (notifyUpdate) OnPropertyChanged<&RequestService::RequestListChanged>();
  return info;
}

// Whose turn it is

std::shared_ptr<DB::Request> RequestService::EnsureCurrentRequest() const {
  if (const auto current = GetRequest(Player().CurrentRequestId())) return current;
  const auto first = GetNextRequest(0);
  if (first) Service<UserDataService>()->UpdateCurrentRequestId(first->RequestId);
  return first;
}

std::shared_ptr<DB::Request> RequestService::GetNextRequest(int requestId) const {
  auto others = Catalogue().Table<DB::Request>().ToList();
  std::erase_if(others, [requestId](const auto& one) { return one->RequestId == requestId; });
  return others.empty() ? GetRequest(requestId) : CollectionExtensions::GetRandom(others);
}

bool RequestService::PayFee(const DB::Request& request) {
  const auto info = request.RequestInfo();
  if (info->FeePaid) return true;
  if (!Charge(TransactionPlace::ChallengeFee, Money(0, 0, request.ReqTicket))) return false;
  info->FeePaid = true;
  Service<UserDataService>()->UpdateRequestInfo(info);
  OnPropertyChanged<&RequestService::RequestListChanged>();
  return true;
}

void RequestService::Finish(const std::shared_ptr<DB::Request>& request, const DB::RequestStar& star) {
  if (!request->RequestInfo()->FeePaid) return;
  UnlockNextRequest(*request);
  std::vector<RewardData> rewards;
  for (const auto& reward : GetRequestRewardListByRequestStarId(star.RequestStarId)) rewards.push_back(reward->Data());
  PayOutByTheWheel(std::move(rewards));
  StylishStashService::AddStashGem(StylishStashService::StylishStashActionEnum::ClientRequest);
  Service<LevelService>()->AddXP(request->Xp);
  EventController::Instance().FinishRequest(request);
}

// Of what she was handed over in, the player's own things are used now, and the borrowed ones go back.
void RequestService::UnlockNextRequest(const DB::Request& request) {
  const std::string challenge = Format("request_{0}", request.RequestId);
  std::vector<int> worn;
  for (const auto& product : Service<AppDataService>()->GetProductsByProductId(KeptOutfit::Of(challenge)))
    if (product->IsOwnedOrRented()) worn.push_back(product->ProductId);
  Service<UsedProductService>()->SetToUsedProduct(worn);
  Service<UserDataService>()->RemoveRentedProduct(worn);
  KeptOutfit::Forget(challenge);
  Preferences()->DeleteKey(FoundBonuses);
  Service<UserDataService>()->UpdateRequestInfo(CreateRequestInfo(request, RequestStatus::LOCK, false));
  Service<UserDataService>()->UpdateCurrentRequestId(GetNextRequest(request.RequestId)->RequestId);
  OnPropertyChanged<&RequestService::RequestListChanged>();
}

// Secrets

bool RequestService::IsHidden(const DB::RequestRequirement& bonus) const {
  return bonus.HiddenTag && std::ranges::count(Preferences()->GetList(FoundBonuses), bonus.requireIndex) == 0;
}

void RequestService::AddToHiddenTagFound(int requireIndex) {
  std::vector<int> found = Preferences()->GetList(FoundBonuses);
  if (Contains(found, requireIndex)) return;
  found.push_back(requireIndex);
  Preferences()->SetList(FoundBonuses, found);
}

// What a look is worth

int RequestService::GetScore(RequirementType type) const {
  constexpr int Rows[] = {1, 2, 3, 5};  // by type
  const auto row = FirstBy<&DB::RequestScoring::RequestScoringId>(Catalogue(), Rows[int(type)]);
  return row ? row->Score : 0;
}

bool RequestService::CheckIfAnyDefaultItems() const {
  const auto characters = CharacterManager::Instance();
  return std::ranges::any_of(characters->DefaultItems(),
                             [&](const auto& product) { return product->AnimationId == 0 && characters->IsEquipped(product); });
}

// Or by the nearest one, where the table has a gap.
std::shared_ptr<DB::RequestStar> RequestService::GetRequestStarByScore(int score) const {
  const auto stars = GetRequestStarList();
  const auto distance = [score](const auto& star) { return std::max({star->Min - score, score - star->Max, 0}); };
  const auto nearest = std::ranges::min_element(stars, {}, distance);
  return nearest == stars.end() ? std::make_shared<DB::RequestStar>() : *nearest;
}

RequestService::List<DB::RequestStar> RequestService::GetRequestStarList() const { return Catalogue().Table<DB::RequestStar>().ToList(); }
RequestService::List<DB::RequestReward> RequestService::GetRequestRewardListByRequestStarId(int starId) const {
  return ListBy<&DB::RequestReward::RequestStarId>(Catalogue(), starId);
}
