// How a look is judged, and what comes of it.
#include <cmath>

#include "avatar/CharacterManager.h"
#include "challenges/CareerService.h"
#include "data/AppDataService.h"
#include "data/db/Career.h"
#include "data/db/CareerCondition.h"
#include "data/db/ColorTag.h"
#include "data/db/FeatureTag.h"
#include "data/db/Product.h"
#include "player/UserDataService.h"
#include "rewards/Multiplied.h"
#include "shell/ServiceManager.h"

using namespace Tovani::KIV::DB;
using Tag = FirebaseRemoteConfigService::Tag;

namespace {

constexpr int LastTutorialCareer = 2;  // until then clothes count that the player only has on
constexpr float LowestScore = 50, HighestScore = 99, LowestStar = 3, HighestStar = 5;
constexpr int CoinsForStar = 100, Gems = 25;

int WholeStars(float star) { return int(std::nearbyint(star)); }

bool Fits(const CareerCondition& condition, const Product& product) {
  return (condition.TagId == 0 || std::ranges::count(product.FeatureTagList(), condition.TagId, &FeatureTag::FeatureTagId) > 0) &&
         (condition.ColorId == 0 || std::ranges::count(product.ColorTagList(), condition.ColorId, &ColorTag::ColorTagId) > 0) &&
         (condition.CategoryId == 0 || condition.CategoryId == product.CategoryId);
}

}  // namespace

void CareerService::UpdateWornLook(const Career& career) {
  const auto info = career.CareerInfo();
  const auto characters = CharacterManager::Instance();
  info->WearIdList = career.CareerId <= LastTutorialCareer ? characters->GetEquippedItemIds()
                                                           : characters->GetEquippedAndOwnedItemIds(ProductPart::All);
  Service<UserDataService>()->UpdateCareerInfo(info);
}

// Beauty counts by its mean, while each product that fits a condition adds that one's points. A look of which nothing exists any
// more has no beauty.
void CareerService::Judge(const Career& career, CareerInfo& info) const {
  const auto look = Service<AppDataService>()->GetProductsByProductId(info.WearIdList);
  const auto conditions = GetCareerConditionListByCareerId(career.CareerId);
  int beauty = 0, points = 0;
  for (const auto& product : look) {
    beauty += product->Beauty;
    for (const auto& condition : conditions)
      if (Fits(*condition, *product)) points += condition->Score;
  }
  const float mean = look.empty() ? 0 : float(beauty) / float(look.size());
  info.Score = std::min((mean + float(points)) * 0.5f + LowestScore, HighestScore);
  info.Star = GetStar(info.Score);
}

float CareerService::GetStar(float score) {
  const double star = score / 20;  // of the float quotient: 99 is a little less than 4.95
  return std::clamp(float(std::round(star * 10) / 10), LowestStar, HighestStar);
}

int CareerService::CoinReward(float star) { return Multiplied(WholeStars(star) * CoinsForStar, Tag::CAREER_REWARD_COINS_MULTIPLE); }
int CareerService::GemReward() { return Multiplied(Gems, Tag::CAREER_REWARD_GEMS_MULTIPLE); }

int CareerService::CompleteCareer(const Career& career) {
  const auto info = career.CareerInfo();
  if (info->Status == CareerStatus::COMPLETED) return 0;
  const bool isNewLook = std::exchange(info->Status, CareerStatus::COMPLETED) != CareerStatus::REDO;
  const int before = WholeStars(info->Star);
  Judge(career, *info);
  const int gain = std::max(WholeStars(info->Star) - before, 0);
  Player().SetTotalCareerStar(Player().TotalCareerStar() + gain);
  if (isNewLook) Player().SetCompletedCareer(Player().CompletedCareer() + 1);
  if (Player().WaitingResultChallengeCount() > 0) Player().SetWaitingResultChallengeCount(Player().WaitingResultChallengeCount() - 1);
  Service<UserDataService>()->UpdateCareerInfo(info);
  UnlockNextCareer(career);
  OnPropertyChanged<&CareerService::CareerListChanged>();
  return gain;
}

void CareerService::UnlockNextCareer(const Career& career) {
  const auto next = GetCareer(career.CareerId + 1);
  if (next && next->CareerInfo()->Status == CareerStatus::LOCK) CreateCareerInfo(*next, CareerStatus::STARTED, false);
}

void CareerService::RedoCareer(const Career& career) {
  const auto info = career.CareerInfo();
  info->Status = CareerStatus::REDO;
  Service<UserDataService>()->UpdateCareerInfo(info);
}

void CareerService::EndRedo() {
  for (const auto& info : std::vector(Player().CareerInfoList)) {
    if (info->Status != CareerStatus::REDO) continue;
    info->Status = CareerStatus::COMPLETED;
    Service<UserDataService>()->UpdateCareerInfo(info);
  }
}
