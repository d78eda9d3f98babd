#include "tools/rivals/Casting.h"

#include <array>
#include <climits>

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
bool IsGarment(const Product& product) {
  return product.MetaCategoryId == MetaCategory::FashionId && product.CategoryId != Category::ShoesId;
}
bool IsAskedFor(const Product& product, const std::vector<Stylist::Wish>& wishes) {
  return std::ranges::any_of(wishes, [&](const auto& wish) { return wish.Quantity > 0 && wish.Matches(product); });
}
bool IsUnwelcome(const Product& product, const std::vector<Stylist::Wish>& wishes) {
  return std::ranges::any_of(wishes, [&](const auto& wish) { return wish.Quantity < 0 && wish.Matches(product); });
}
int PriceOf(const Product& product) { return CurrencyTool::InCoins(product.CurrencyType(), product.Amount); }

}  // namespace

bool IsFace(const Product& product) { return product.MetaCategoryId == MetaCategory::BeautyId; }

// One style and two colours, next to black, white and what else goes with everything. Winter is for all of her, and nobody sleeps or swims
// in heels or boots.
int TasteOf(const Outfit& outfit) {
  constexpr int SameStyle = 40, Warm = 20, ThirdColour = 80, Unsteady = 200, Styles = 19, Heels = 42, Boots = 44;
  const auto wearing = [&](auto is, auto what) {
    return int(std::ranges::count_if(outfit, [&](const Product* one) { return !IsFace(*one) && std::invoke(is, *one, what); }));
  };
  int most = 0, colours = 0;
  for (int style = 1; style <= Styles; ++style) most = std::max(most, wearing(&Product::HasFeature, style));
  for (const int colour : {1, 2, 3, 4, 5, 6, 7, 11, 16, 17}) colours += wearing(&Product::HasColor, colour) > 0;
  const int forWinter = wearing([](const Product& one, const char* season) { return one.Season == season; }, "AW");
  const bool isAtRest = std::ranges::any_of(outfit, [](const Product* one) { return !IsForThePublic(*one); });
  return SameStyle * most + Warm * std::max(forWinter, 1) - ThirdColour * std::max(colours - 2, 0) -
         Unsteady * isAtRest * (wearing(&Product::HasFeature, Heels) + wearing(&Product::HasFeature, Boots));
}

Casting::Casting(const Catalogue& catalogue)
    : catalogue_(catalogue), stylist_(catalogue), requirements_(catalogue.All<BattleRequirement>()),
      shoes_(catalogue.All<Product>()), poses_(OfType(shoes_, ProductType::BodyAnimation)),
      expressions_(OfType(shoes_, ProductType::FaceAnimation)) {
  std::erase_if(shoes_, [](const auto& product) { return product->CategoryId != Category::ShoesId || product->IsHidden; });
}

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

// Her own hair or headscarf, make-up and glasses, where the battle doesn't ask for others. Nobody borrows a headscarf.
std::optional<BattleLook> Casting::Dress(const Client& client, const Battle& battle, RequirementType lastRead, int lowestPrice) const {
  Stylist stylist = stylist_;
  const Products face = FaceOf(client);
  for (const auto& product : face)
    if (product->CategoryId != Category::Glasses) stylist.Own(product->ProductId);
  auto read = requirements_;
  std::erase_if(read, [lastRead](const auto& row) { return row->RequirementType > int(lastRead); });
  auto wishes = WishesOf<&BattleRequirement::BattleId>(battle.BattleId, read);
  if (lastRead == Restriction) {  // it isn't only her hair or her bag that answers the brief
    wishes.push_back({[brief = wishes](const Product& product) { return IsGarment(product) && IsAskedFor(product, brief); }, 1});
    wishes.push_back({[](const Product& product) { return product.MetaCategoryId == MetaCategory::AccessoriesId; }, 1});
  }
  wishes.push_back({[](const Product& product) { return !IsForThePublic(product); }, -1});
  wishes.push_back({[&](const Product& product) {
    if (stylist.IsHeadscarf(product)) return !std::ranges::count(face, product.ProductId, &Product::ProductId);
    return !IsFace(product) && PriceOf(product) < lowestPrice;
  }, -1});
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
  if (!std::ranges::count(found->Products, Category::ShoesId, &Product::CategoryId)) PutOnShoes(look, found->Products, wishes);
  look.Score = ScoreOf(look);
  return look;
}

// A pair that suits the rest and the brief, and leaves her about as strong as she was. None where none are welcome.
void Casting::PutOnShoes(BattleLook& look, const Outfit& clothes, const std::vector<Stylist::Wish>& wishes) const {
  constexpr int Asked = 40, SameScore = 400;
  const BattleLook barefoot = look;
  const int score = ScoreOf(barefoot);
  int best = INT_MIN;
  for (const auto& shoes : shoes_) {
    if (IsUnwelcome(*shoes, wishes)) continue;
    Outfit outfit = clothes;
    outfit.push_back(shoes.get());
    BattleLook shod = barefoot;
    shod.EquipmentMeta.EquippedProducts.push_back(shoes->ProductId);
    const int value = TasteOf(outfit) + Asked * IsAskedFor(*shoes, wishes) - SameScore * std::abs(ScoreOf(shod) - score) / score;
    if (value > best) best = value, look = std::move(shod);
  }
}

Casting::Products Casting::FaceOf(const Client& client) const {
  Products face = client.PresetProductList();
  const auto isHeadscarf = [this](const auto& product) { return stylist_.IsHeadscarf(*product); };
  const int hidden = std::ranges::any_of(face, isHeadscarf) ? Category::HairStyles : Category::None;
  std::erase_if(face, [&](const auto& product) {
    const bool isHers = IsFace(*product) || isHeadscarf(product) || product->CategoryId == Category::Glasses;
    return !isHers || product->CategoryId == hidden;
  });
  return face;
}

int Casting::ScoreOf(const BattleLook& look) const {
  BattleScore::Bonuses bonuses = requirements_;
  std::erase_if(bonuses, [&](const auto& row) {
    return row->BattleId != look.BattleId || row->RequirementType != int(RequirementType::Bonus);
  });
  return BattleScore(catalogue_.Game->GetProductsByProductId(look.EquipmentMeta.EquippedProducts)).GetCalculatedTotalScore(bonuses);
}
