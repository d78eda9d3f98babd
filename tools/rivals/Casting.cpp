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
constexpr Manner Manners[] = {{Requirement, 0}, {Requirement, 160}, {Restriction, 0}, {Restriction, 160}, {Restriction, 280},
                              {Restriction, 450}, {Restriction, 900}};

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
std::vector<int> IdsOf(const auto& products) {
  std::vector<int> ids;
  for (const auto& product : products) ids.push_back(product->ProductId);
  return ids;
}
int PriceOf(const Product& product) { return CurrencyTool::InCoins(product.CurrencyType(), product.Amount); }

}  // namespace

bool IsFace(const Product& product) { return product.MetaCategoryId == MetaCategory::BeautyId; }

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
      shoes_(catalogue.All<Product>()), poses_(OfType(shoes_, ProductType::BodyAnimation)),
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
  std::map<const Client*, int> visits;
  for (const auto& battle : catalogue_.All<Battle>()) {
    invite(Plainest(clients, *battle, visits));
    for (const auto& [lastRead, lowestPrice] : Manners)
      if (auto look = Dress(*clients[opponents.size() % clients.size()], *battle, lastRead, lowestPrice)) invite(std::move(*look));
  }
  return opponents;
}

// Whom beginners beat: she comes in her own clothes. It isn't always the same one.
BattleLook Casting::Plainest(const Clients& clients, const Battle& battle, std::map<const Client*, int>& visits) const {
  constexpr int SeenBefore = 20;
  const auto asSheIs = [&](const auto& client) { return Present(*client, battle, IdsOf(client->PresetProductList())); };
  const auto plainest = std::ranges::min_element(clients, {}, [&](const auto& client) {
    const bool isDressed = std::ranges::all_of(client->PresetProductList(), [](const auto& one) { return IsForThePublic(*one); });
    return isDressed ? asSheIs(client).Score + SeenBefore * visits[client.get()] : INT_MAX;
  });
  ++visits[plainest->get()];
  return asSheIs(*plainest);
}

// Her own hair or headscarf, make-up and glasses, where the battle doesn't ask for others, and of her clothes what suits it.
std::optional<BattleLook> Casting::Dress(const Client& client, const Battle& battle, RequirementType lastRead, int lowestPrice) const {
  Stylist stylist = stylist_;
  for (const auto& product : client.PresetProductList())
    if (product->CategoryId != Category::Glasses) stylist.Own(product->ProductId);
  const Products face = FaceOf(client);
  const auto wishes = WishesFor(battle, lastRead, lowestPrice, face);
  const auto found = stylist.Find(wishes);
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

// Nobody borrows a headscarf, and nobody who wears one takes it off.
Casting::Wishes Casting::WishesFor(const Battle& battle, RequirementType lastRead, int lowestPrice, const Products& face) const {
  auto read = requirements_;
  std::erase_if(read, [lastRead](const auto& row) { return row->RequirementType > int(lastRead); });
  auto wishes = WishesOf<&BattleRequirement::BattleId>(battle.BattleId, read);
  if (lastRead == Restriction) {  // it isn't only her hair or her bag that answers the brief
    wishes.push_back({[brief = wishes](const Product& product) { return IsGarment(product) && IsAskedFor(product, brief); }, 1});
    wishes.push_back({[](const Product& product) { return product.MetaCategoryId == MetaCategory::AccessoriesId; }, 1});
  }
  const auto isHers = [&face](const Product& product) { return std::ranges::count(face, product.ProductId, &Product::ProductId) > 0; };
  const auto isHeadscarf = [this](const Product& product) { return stylist_.IsHeadscarf(product); };
  if (std::ranges::any_of(face, [&](const auto& product) { return isHeadscarf(*product); })) wishes.push_back({isHeadscarf, 1});
  wishes.push_back({[](const Product& product) { return !IsForThePublic(product) || IsForBeachOrBride(product); }, -1});
  wishes.push_back({[=](const Product& product) {
    return isHeadscarf(product) ? !isHers(product) : !IsFace(product) && PriceOf(product) < lowestPrice;
  }, -1});
  return wishes;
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

int Casting::ScoreOf(const Battle& battle, const std::vector<int>& worn) const {
  BattleScore::Bonuses bonuses = requirements_;
  std::erase_if(bonuses, [&](const auto& row) {
    return row->BattleId != battle.BattleId || row->RequirementType != int(RequirementType::Bonus);
  });
  return BattleScore(catalogue_.Game->GetProductsByProductId(worn)).GetCalculatedTotalScore(bonuses);
}
