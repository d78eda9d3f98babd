#include "challenges/BattleScore.h"

#include <cmath>

#include "data/db/Product.h"
#include "data/db/BattleRequirement.h"
#include "data/db/MetaCategory.h"
#include "data/stored/RequirementMatcher.h"
#include "rewards/CurrencyTool.h"

using namespace Tovani::KIV::DB;

const std::vector<int> BattleScore::MetaIds{MetaCategory::FashionId, MetaCategory::BeautyId, MetaCategory::AccessoriesId};

BattleScore::Look BattleScore::GetPartOfProductList(int metaId) const {
  Look part = look_;
  std::erase_if(part, [&](const auto& product) { return product->MetaCategoryId != metaId; });
  return part;
}

int BattleScore::GetBaseScore(int metaId) const {
  constexpr int PriceOfGifts = 200;
  const Look part = GetPartOfProductList(metaId);
  int sum = 0;
  for (const auto& product : part)
    sum += product->Amount == 0 ? PriceOfGifts : CurrencyTool::InCoins(product->CurrencyType(), product->Amount);
  return part.empty() ? 0 : sum / int(part.size());
}

int BattleScore::GetBonusScore(int metaId, const BattleRequirement& bonus) const {
  const Look part = GetPartOfProductList(metaId);
  if (part.empty()) return 0;
  const auto matching = std::ranges::count_if(part, [&](const auto& product) { return RequirementMatcher::Counts(bonus, *product); });
  return int(std::nearbyint(float(matching) / float(part.size()) * float(GetBaseScore(metaId))));
}

int BattleScore::GetScore(int metaId, const Bonuses& bonuses) const {
  int score = GetBaseScore(metaId);
  for (const auto& bonus : bonuses) score += GetBonusScore(metaId, *bonus);
  return score;
}

int BattleScore::GetCalculatedTotalScore(const Bonuses& bonuses) const {
  int total = 0;
  for (const int metaId : MetaIds) total += GetScore(metaId, bonuses);
  return total;
}
