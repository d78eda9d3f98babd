#include "tools/rivals/Casting.h"

#include <array>
#include <climits>

#include "base/Parse.h"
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

// One opponent after the other has read more of the brief, and wears what costs more coins. All of them know what is out of place.
struct Manner {
  RequirementType LastRead;
  int LowestPrice;
};
using enum RequirementType;
constexpr Manner Manners[] = {{Requirement, 0}, {Requirement, 160}, {Bonus, 0}, {Bonus, 160}, {Bonus, 280}, {Bonus, 450}, {Bonus, 900}};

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
bool IsAskedFor(const Product& product, const std::vector<Stylist::Wish>& wishes) {
  return std::ranges::any_of(wishes, [&](const auto& wish) { return wish.Quantity > 0 && wish.Matches(product); });
}
bool IsUnwelcome(const Product& product, const std::vector<Stylist::Wish>& wishes) {
  return std::ranges::any_of(wishes, [&](const auto& wish) { return wish.Quantity < 0 && wish.Matches(product); });
}
std::vector<int> IdsOf(const auto& products) {
  std::vector<int> ids;
  for (const auto& product : products) ids.push_back(product->ProductId);
  return ids;
}
int PriceOf(const Product& product) { return CurrencyTool::InCoins(product.CurrencyType(), product.Amount); }

}  // namespace

std::map<int, Cut> CutsIn(const Catalogue& catalogue) {
  const CsvFile garments(catalogue.Content / "tables/garments.csv");
  std::map<int, Cut> cuts;
  for (const int product : catalogue.Ids<Product>()) cuts[product];
  for (const CsvRow& row : garments.Rows()) {
    const auto cell = [&](const char* column) { return row.Cells.at(garments.Column(column).value()).value_or(""); };
    cuts[ParseInt(cell("product_id")).value()] = {cell("length"), cell("sleeve"), cell("trim")};
  }
  return cuts;
}

bool IsFace(const Product& product) { return product.MetaCategoryId == MetaCategory::BeautyId; }

bool IsGarment(const Product& product) {
  return product.MetaCategoryId == MetaCategory::FashionId && product.CategoryId != Category::ShoesId;
}

bool IsForBeachOrBride(const Product& product) {
  constexpr int Sarong = 630, Veil = 657;
  return product.ProductId == Sarong || product.ProductId == Veil;
}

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
      cuts_(CutsIn(catalogue)), shoes_(catalogue.All<Product>()), poses_(OfType(shoes_, ProductType::BodyAnimation)),
      expressions_(OfType(shoes_, ProductType::FaceAnimation)) {
  stylist_.OwnNothing();  // of the player's
  std::erase_if(shoes_, [](const auto& product) { return product->CategoryId != Category::ShoesId || product->IsHidden; });
}

std::vector<BattleLook> Casting::Opponents() const {
  std::vector<BattleLook> opponents;
  const auto invite = [&](BattleLook look) {
    look.RecordId = -int(opponents.size()) - 1;  // the players' are above zero
    opponents.push_back(std::move(look));
  };
  const auto clients = catalogue_.All<AvatarCustomer>();
  Clients women = clients, lenders = clients;
  for (const auto& battle : catalogue_.All<Battle>()) {
    invite(Plainest(*battle, women, lenders));
    std::set<int> taken;
    for (const auto& [lastRead, lowestPrice] : Manners) {
      std::ranges::copy(opponents.back().EquipmentMeta.EquippedProducts, std::inserter(taken, taken.end()));
      const Client& client = *clients[opponents.size() % clients.size()];
      if (auto look = Dress(client, *battle, lastRead, lowestPrice, taken)) invite(std::move(*look));
    }
  }
  return opponents;
}

// Whom beginners beat: one client's face and another one's everyday clothes. No two duels begin with the same ones.
BattleLook Casting::Plainest(const Battle& battle, Clients& women, Clients& lenders) const {
  const auto unwelcome = OutOfPlaceAt(battle);
  const auto canLend = [&](const Products& clothes) {
    return std::ranges::none_of(clothes, [&](const auto& one) { return !IsForThePublic(*one) || IsUnwelcome(*one, unwelcome); });
  };
  const auto woman = std::ranges::min_element(women, {}, [&](const auto& client) { return ScoreOf(battle, IdsOf(FaceOf(*client))); });
  const auto lender = std::ranges::min_element(lenders, {}, [&](const auto& client) {
    const Products clothes = ClothesOf(*client);
    return canLend(clothes) ? ScoreOf(battle, IdsOf(clothes)) : INT_MAX;
  });
  std::vector<int> worn = IdsOf(FaceOf(**woman));
  std::ranges::copy(IdsOf(ClothesOf(**lender)), std::back_inserter(worn));
  BattleLook look = Present(**woman, battle, std::move(worn));
  women.erase(woman), lenders.erase(lender);
  return look;
}

// Her own hair or headscarf, make-up and glasses, where the battle doesn't ask for others, and of her clothes what suits it. If there is
// a choice, nothing that somebody else has on in the same duel.
std::optional<BattleLook> Casting::Dress(const Client& client, const Battle& battle, RequirementType lastRead, int lowestPrice,
                                         const std::set<int>& taken) const {
  Stylist stylist = stylist_;
  for (const auto& product : client.PresetProductList())
    if (product->CategoryId != Category::Glasses) stylist.Own(product->ProductId);
  const Products face = FaceOf(client);
  auto wishes = WishesFor(battle, lastRead, lowestPrice, face);
  wishes.push_back({[&taken](const Product& product) { return IsGarment(product) && taken.contains(product.ProductId); }, -1});
  auto found = stylist.Find(wishes);
  if (!found) wishes.pop_back(), found = stylist.Find(wishes);
  if (!found) return {};
  std::vector<int> worn = IdsOf(found->Products);
  const auto isInTheWay = [&](const Product& product) {
    return std::ranges::any_of(found->Products, [&](const Product* one) { return stylist.Conflict(*one, product); });
  };
  for (const auto& product : face)
    if (!isInTheWay(*product)) worn.push_back(product->ProductId);
  if (!std::ranges::count(found->Products, Category::ShoesId, &Product::CategoryId))
    if (const Product* shoes = ShoesFor(battle, found->Products, worn, wishes)) worn.push_back(shoes->ProductId);
  return Present(client, battle, std::move(worn));
}

// Nobody borrows a headscarf, and nobody who wears one takes it off, or goes with bare shoulders or knees.
Casting::Wishes Casting::WishesFor(const Battle& battle, RequirementType lastRead, int lowestPrice, const Products& face) const {
  auto read = requirements_;
  std::erase_if(read, [lastRead](const auto& row) { return row->RequirementType > int(lastRead); });
  auto wishes = WishesOf<&BattleRequirement::BattleId>(battle.BattleId, read);
  if (lastRead == Bonus) {  // it isn't only her hair or her bag that answers the brief
    wishes.push_back({[brief = wishes](const Product& product) { return IsGarment(product) && IsAskedFor(product, brief); }, 1});
    wishes.push_back({[](const Product& product) { return product.MetaCategoryId == MetaCategory::AccessoriesId; }, 1});
  }
  std::ranges::move(OutOfPlaceAt(battle), std::back_inserter(wishes));
  const auto isHers = [&face](const Product& product) { return std::ranges::count(face, product.ProductId, &Product::ProductId) > 0; };
  const auto isHeadscarf = [this](const Product& product) { return stylist_.IsHeadscarf(product); };
  if (std::ranges::any_of(face, [&](const auto& product) { return isHeadscarf(*product); })) {
    wishes.push_back({isHeadscarf, 1});
    wishes.push_back({[this](const Product& product) { return IsBare(product); }, -1});
  }
  wishes.push_back({[](const Product& product) { return !IsForThePublic(product) || IsForBeachOrBride(product); }, -1});
  wishes.push_back({[=](const Product& product) {
    return isHeadscarf(product) ? !isHers(product) : !IsFace(product) && PriceOf(product) < lowestPrice;
  }, -1});
  return wishes;
}

// What the brief doesn't want to see, and away from the beach shorts and short tops.
Casting::Wishes Casting::OutOfPlaceAt(const Battle& battle) const {
  constexpr int Beach = 12;
  auto unwelcome = requirements_;
  std::erase_if(unwelcome, [](const auto& row) { return row->RequirementType != int(Restriction); });
  auto wishes = WishesOf<&BattleRequirement::BattleId>(battle.BattleId, unwelcome);
  const bool isAtTheBeach = std::ranges::any_of(requirements_, [&](const auto& row) {
    return row->BattleId == battle.BattleId && row->RequirementType == int(Requirement) && row->FeatureId == Beach;
  });
  const auto isShort = [this](const Product& product) {
    const std::string& length = cuts_.at(product.ProductId).Length;
    return IsGarment(product) && (length == "crop" || length == "short");
  };
  if (!isAtTheBeach) wishes.push_back({isShort, -1});
  return wishes;
}

bool Casting::IsBare(const Product& product) const {
  const auto& [length, sleeve, trim] = cuts_.at(product.ProductId);
  return IsGarment(product) && (length == "crop" || length == "short" || length == "mini" || sleeve == "none" || sleeve == "strap");
}

BattleLook Casting::Present(const Client& client, const Battle& battle, std::vector<int> worn) const {
  worn.push_back(poses_.at(std::size_t(client.CustomerId) % poses_.size()));
  worn.push_back(expressions_.at(std::size_t(client.CustomerId) % expressions_.size()));
  const int score = ScoreOf(battle, worn);
  return {.BattleId = battle.BattleId, .UserName = client.Name.value_or(""), .Score = score, .EquipmentMeta = {std::move(worn)},
          .ImagePath = client.PortraitPath()};
}

// A pair that suits the clothes and the brief, and leaves her about as strong as she was. None where none are welcome.
const Product* Casting::ShoesFor(const Battle& battle, Outfit clothes, std::vector<int> worn, const Wishes& wishes) const {
  constexpr int Asked = 40, SameScore = 400;
  const int barefoot = ScoreOf(battle, worn);
  const Product* best = nullptr;
  int most = INT_MIN;
  clothes.push_back(nullptr), worn.push_back(0);
  for (const auto& shoes : shoes_) {
    if (IsUnwelcome(*shoes, wishes)) continue;
    clothes.back() = shoes.get(), worn.back() = shoes->ProductId;
    const int change = std::abs(ScoreOf(battle, worn) - barefoot);
    const int value = TasteOf(clothes) + Asked * IsAskedFor(*shoes, wishes) - SameScore * change / std::max(barefoot, 1);
    if (value > most) most = value, best = shoes.get();
  }
  return best;
}

bool Casting::IsHerOwn(const Product& product) const {
  return IsFace(product) || stylist_.IsHeadscarf(product) || product.CategoryId == Category::Glasses;
}

Casting::Products Casting::FaceOf(const Client& client) const {
  Products face = client.PresetProductList();
  const auto isHeadscarf = [this](const auto& product) { return stylist_.IsHeadscarf(*product); };
  const int hidden = std::ranges::any_of(face, isHeadscarf) ? Category::HairStyles : Category::None;
  std::erase_if(face, [&](const auto& product) { return !IsHerOwn(*product) || product->CategoryId == hidden; });
  return face;
}

Casting::Products Casting::ClothesOf(const Client& client) const {
  Products clothes = client.PresetProductList();
  std::erase_if(clothes, [&](const auto& product) { return IsHerOwn(*product); });
  return clothes;
}

int Casting::ScoreOf(const Battle& battle, const std::vector<int>& worn) const {
  BattleScore::Bonuses bonuses = requirements_;
  std::erase_if(bonuses, [&](const auto& row) {
    return row->BattleId != battle.BattleId || row->RequirementType != int(RequirementType::Bonus);
  });
  return BattleScore(catalogue_.Game->GetProductsByProductId(worn)).GetCalculatedTotalScore(bonuses);
}
