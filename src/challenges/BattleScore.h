#pragma once
#include <memory>
#include <vector>

namespace Tovani::KIV::DB {
class BattleRequirement;
class Product;
}

// What a look is worth in a battle. Its clothes, its make-up and its accessories count by their mean price; each bonus adds the part
// of that which is like it.
class BattleScore {
 public:
  using Look = std::vector<std::shared_ptr<Tovani::KIV::DB::Product>>;
  using Bonuses = std::vector<std::shared_ptr<Tovani::KIV::DB::BattleRequirement>>;
  static const std::vector<int> MetaIds;  // the three kinds, in the order in which they are counted

  explicit BattleScore(Look look = {}) : look_(std::move(look)) {}

  int GetBaseScore(int metaId) const;
  int GetBonusScore(int metaId, const Tovani::KIV::DB::BattleRequirement& bonus) const;
  int GetScore(int metaId, const Bonuses& bonuses) const;  // both together
  int GetCalculatedTotalScore(const Bonuses& bonuses) const;

 private:
  Look GetPartOfProductList(int metaId) const;

  Look look_;
};
