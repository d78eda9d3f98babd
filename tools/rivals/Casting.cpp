#include "tools/rivals/Casting.h"

#include <array>

#include "challenges/BattleScore.h"
#include "data/db/AvatarCustomer.h"
#include "data/db/Battle.h"
#include "data/db/BattleRequirement.h"
#include "data/db/Category.h"
#include "data/db/MetaCategory.h"
#include "data/db/Presets.h"
#include "rewards/CurrencyTool.h"

using namespace Tovani::KIV::DB;

namespace {

// One opponent after the other has read more of the brief, and wears what costs more coins.
struct Manner {
  RequirementType LastRead;
  int LowestPrice;
};
using enum RequirementType;
constexpr Manner Manners[] = {{None, 0}, {Requirement, 0}, {Requirement, 160}, {Restriction, 0}, {Restriction, 160},
                              {Restriction, 280}, {Restriction, 450}, {Restriction, 900}};

template <class Products>
std::vector<int> OfType(const Products& products, ProductType type) {
  std::vector<int> ids;
  for (const auto& product : products)
    if (product->ProductType() == type && !product->IsHidden) ids.push_back(product->ProductId);
  return ids;
}

bool IsForThePublic(const Product& product) {
  return !std::ranges::count(std::array{Category::SwimWearId, Category::Sleepwear, Category::Bikinis}, product.CategoryId);
}
int PriceOf(const Product& product) { return CurrencyTool::InCoins(product.CurrencyType(), product.Amount); }

}  // namespace

bool IsFace(const Product& product) { return product.MetaCategoryId == MetaCategory::BeautyId; }

Casting::Casting(const Catalogue& catalogue)
    : catalogue_(catalogue), stylist_(catalogue), requirements_(catalogue.All<BattleRequirement>()),
      poses_(OfType(catalogue.All<Product>(), ProductType::BodyAnimation)),
      expressions_(OfType(catalogue.All<Product>(), ProductType::FaceAnimation)) {}

std::vector<BattleLook> Casting::Opponents() const {
  std::vector<BattleLook> opponents;
  const auto clients = catalogue_.All<AvatarCustomer>();
  for (const auto& battle : catalogue_.All<Battle>())
    for (const auto& [lastRead, lowestPrice] : Manners) {
      auto look = Dress(*clients[opponents.size() % clients.size()], *battle, lastRead, lowestPrice);
      if (!look) continue;
      look->RecordId = -int(opponents.size()) - 1;  // the players' are above zero
      opponents.push_back(std::move(*look));
    }
  return opponents;
}

// Her own hair, make-up and glasses, where the battle doesn't ask for others.
std::optional<BattleLook> Casting::Dress(const Client& client, const Battle& battle, RequirementType lastRead, int lowestPrice) const {
  Stylist stylist = stylist_;
  const Products face = FaceOf(client);
  for (const auto& product : face)
    if (IsFace(*product)) stylist.Own(product->ProductId);
  auto read = requirements_;
  std::erase_if(read, [lastRead](const auto& row) { return row->RequirementType > int(lastRead); });
  auto wishes = WishesOf<&BattleRequirement::BattleId>(battle.BattleId, read);
  if (lastRead == Restriction)
    wishes.push_back({[](const Product& product) { return product.MetaCategoryId == MetaCategory::AccessoriesId; }, 1});
  wishes.push_back({[](const Product& product) { return !IsForThePublic(product); }, -1});
  wishes.push_back({[lowestPrice](const Product& product) { return !IsFace(product) && PriceOf(product) < lowestPrice; }, -1});
  const auto found = stylist.Find(wishes);
  if (!found) return {};
  BattleLook look{.BattleId = battle.BattleId, .UserName = client.Name.value_or(""), .ImagePath = client.PortraitPath()};
  auto& worn = look.EquipmentMeta.EquippedProducts;
  for (const Product* product : found->Products) worn.push_back(product->ProductId);
  const auto isInTheWay = [&](const Product& product) {
    return std::ranges::any_of(found->Products, [&](const Product* one) { return stylist.Conflict(*one, product); });
  };
  for (const auto& product : face)
    if (!isInTheWay(*product)) worn.push_back(product->ProductId);
  worn.push_back(poses_.at(std::size_t(client.CustomerId) % poses_.size()));
  worn.push_back(expressions_.at(std::size_t(client.CustomerId) % expressions_.size()));
  look.Score = ScoreOf(look);
  return look;
}

Casting::Products Casting::FaceOf(const Client& client) const {
  Products face = client.PresetProductList();
  std::erase_if(face, [](const auto& product) { return !IsFace(*product) && product->CategoryId != Category::Glasses; });
  return face;
}

int Casting::ScoreOf(const BattleLook& look) const {
  BattleScore::Bonuses bonuses = requirements_;
  std::erase_if(bonuses, [&](const auto& row) {
    return row->BattleId != look.BattleId || row->RequirementType != int(RequirementType::Bonus);
  });
  return BattleScore(catalogue_.Game->GetProductsByProductId(look.EquipmentMeta.EquippedProducts)).GetCalculatedTotalScore(bonuses);
}
