#include <algorithm>
#include <array>
#include <set>

#include "Rules.h"
#include "Stylist.h"
#include "base/Json.h"
#include "base/Parse.h"
#include "data/GeneralConfigTag.h"
#include "data/db/AllRows.h"
#include "data/db/Category.h"
#include "data/db/Presets.h"
#include "data/stored/ContestLook.h"

using namespace Tovani::KIV::DB;

namespace {

struct Purse { int Coins = 0, Gems = 0, Tickets = 0; };

struct Challenge {
  std::string_view Table;
  int Id = 0;
  std::vector<Stylist::Wish> Wishes;  // for the perfect look
  int PrizeProduct = 0;
  Purse Fee;
  bool ShowsFace = false;  // and nothing else
};

// One after the other: the next one opens with the result of the one before.
std::vector<Challenge> Careers(const Catalogue& catalogue) {
  std::vector<Challenge> challenges;
  const auto requirements = catalogue.All<CareerRequirement>();
  for (const auto& career : catalogue.All<Career>())
    challenges.push_back({"Career", career->CareerId, WishesOf<&CareerRequirement::CareerId>(career->CareerId, requirements),
                          career->RewardProductId, {.Tickets = career->ReqTicket}});
  return challenges;
}

std::vector<Challenge> Contests(const Catalogue& catalogue) {
  constexpr int FaceZoom = 2;
  std::vector<Challenge> challenges;
  for (const auto& contest : catalogue.Contests)
    challenges.push_back({"Contest", contest->ContestId,
                          WishesOf<&ContestRequirement::ContestId>(contest->ContestId, catalogue.ContestRequirements),
                          contest->RewardProductID, {contest->ReqCoin, contest->ReqGem, contest->ReqTicket},
                          contest->OptionalZoomLevel == FaceZoom});
  return challenges;
}

// Requests and battles, which are drawn by lot.
template <class Row, auto ChallengeId, class Requirement>
std::vector<Challenge> Drawn(const Catalogue& catalogue) {
  std::vector<Challenge> challenges;
  const auto requirements = catalogue.All<Requirement>();
  for (const int id : catalogue.Ids<Row>())
    challenges.push_back({NameOfType<Row>(), id, WishesOf<ChallengeId>(id, requirements)});
  return challenges;
}

// With what the shop sells to a player of level 1 and what she has won before.
void CheckLooks(const Catalogue& catalogue, const std::vector<Challenge>& challenges, Findings& findings) {
  Stylist stylist(catalogue);
  for (const Challenge& challenge : challenges) {
    if (!stylist.Find(challenge.Wishes))
      findings.Add(challenge.Table, challenge.Id, "can't be met with what a new player can own");
    stylist.Own(challenge.PrizeProduct);
  }
}

// The fitting room's shorts would be seen in the photo.
void CheckHems(const Catalogue& catalogue, const std::vector<Challenge>& challenges, Findings& findings) {
  constexpr std::array InTheirPlace{Category::DressesId, Category::SkirtsId, Category::ShortsId, Category::PantsId, Category::SwimWearId,
                                    Category::Jumpsuits, Category::Sleepwear, Category::Bikinis};
  const auto products = catalogue.All<Product>();
  const auto isBelowTheWaist = [&](const Stylist::Wish& wish) {
    return wish.Quantity > 0 && std::ranges::all_of(products, [&](const auto& product) {
      return std::ranges::count(InTheirPlace, product->CategoryId) > 0 || !wish.Matches(*product);
    });
  };
  for (const Challenge& challenge : challenges)
    if (!challenge.ShowsFace && std::ranges::none_of(challenge.Wishes, isBelowTheWaist))
      findings.Add(challenge.Table, challenge.Id, "asks for nothing below the waist, and for no dress");
}

template <class Ids>
Catalogue::Rows<Product> Outfit(const Catalogue& catalogue, const Ids& productIds) {
  const auto outfit = catalogue.Game->GetProductsByProductId(productIds);
  for (const auto& product : outfit) product->SetAppDataService(catalogue.Game);
  return outfit;
}

bool CanWear(Catalogue::Rows<Product> outfit, const Stylist& stylist) {
  std::erase_if(outfit, [](const auto& product) {  // named elsewhere
    return product->ProductType() == ProductType::Ozu && !product->Item();
  });
  return std::ranges::none_of(outfit, [&](const auto& product) {
    return std::ranges::any_of(outfit, [&](const auto& other) { return other != product && stylist.Conflict(*other, *product); });
  });
}

bool IsMet(const Stylist::Wish& wish, const Catalogue::Rows<Product>& outfit) {
  const auto matching = std::ranges::count_if(outfit, [&](const auto& product) { return wish.Matches(*product); });
  return RequirementMatcher::IsEnough(int(matching), wish.Quantity);
}

// What the fitting room lends her earns nothing. Only in the first stage it doesn't count.
void CheckLentClothes(const Catalogue& catalogue, const std::vector<Challenge>& challenges, Findings& findings) {
  const auto setting = catalogue.Game->GetGeneralConfig(GeneralConfigTag::DefaultItems);
  if (!setting) return;
  const auto lent = Outfit(catalogue, PresetIds(setting->Value));
  for (const Challenge& challenge : challenges)
    if (std::ranges::any_of(challenge.Wishes, [&](const auto& wish) { return wish.Quantity > 0 && IsMet(wish, lent); }))
      findings.Add(challenge.Table, challenge.Id, "asks for something that she has on from the start");
}

// The server's own players keep the rules, too. Ten of them are the best of each contest.
void CheckGuests(const Catalogue& catalogue, Findings& findings) {
  constexpr int Places = 10;
  const Stylist stylist(catalogue);
  std::map<int, int> looks;
  std::set<std::pair<int, int>> entered;
  for (const auto& look : catalogue.ContestLooks) {
    ++looks[look->ContestId];
    if (!entered.emplace(look->ContestId, look->Guest).second)
      findings.Add("ContestLook", look->ContestLookId, "is the second one of guest {0}", look->Guest);
    std::vector<int> ids;
    JsonText(look->Outfit).Root().Read(ids);
    const auto outfit = Outfit(catalogue, ids);
    if (outfit.size() != ids.size() || !CanWear(outfit, stylist)) findings.Add("ContestLook", look->ContestLookId, "can't be worn");
    for (const auto& wish : WishesOf<&ContestRequirement::ContestId>(look->ContestId, catalogue.ContestRequirements))
      if (!IsMet(wish, outfit)) findings.Add("ContestLook", look->ContestLookId, "doesn't have what contest {0} asks for", look->ContestId);
  }
  for (const int contest : Catalogue::IdsOf(catalogue.Contests))
    if (looks[contest] < Places) findings.Add("Contest", contest, "has {0} looks instead of {1}", looks[contest], Places);
}

// Money

// "initial_" for "initial_coins" and its sisters.
Purse SettingsOf(const Catalogue& catalogue, const std::string& key) {
  const auto number = [&](const char* currency) {
    const std::string* value = catalogue.Settings.Find(key + currency);
    return value ? ParseInt(*value).value_or(0) : 0;
  };
  return {number("coins"), number("gems"), number("tickets")};
}

void Add(Purse& purse, const Purse& other, int times = 1) {
  purse.Coins += other.Coins * times;
  purse.Gems += other.Gems * times;
  purse.Tickets += other.Tickets * times;
}

// The way to the first contest.
std::vector<Challenge> FirstChallenges(const Catalogue& catalogue) {
  auto challenges = Careers(catalogue);
  challenges.resize(std::min(challenges.size(), std::size_t(CareersBeforeContests)));
  if (const auto contests = Contests(catalogue); !contests.empty()) challenges.push_back(contests.front());
  return challenges;
}

// A player who wins as little as can be won, and pays three times what would do: she buys what she likes.
void CheckPurse(const Catalogue& catalogue, Findings& findings) {
  constexpr int LentCareers = 2, Taste = 3;  // the first looks may be handed in with clothes that aren't paid
  constexpr Purse LeastResult{.Coins = 3 * 100, .Gems = 25};
  Stylist stylist(catalogue);
  Purse purse = SettingsOf(catalogue, "initial_");
  for (const Challenge& challenge : FirstChallenges(catalogue)) {
    const bool isLent = challenge.Table == "Career" && challenge.Id <= LentCareers;
    const auto look = isLent ? Stylist::Look() : stylist.Find(challenge.Wishes).value_or(Stylist::Look());
    Add(purse, {look.Coins, look.Gems}, -Taste);
    Add(purse, challenge.Fee, -1);
    if (purse.Coins < 0 || purse.Gems < 0 || purse.Tickets < 0)
      findings.Add(challenge.Table, challenge.Id, "costs more than a new player has: {0} coins, {1} gems, {2} tickets are left",
                   purse.Coins, purse.Gems, purse.Tickets);
    for (const Product* product : look.Products) stylist.Own(product->ProductId);
    stylist.Own(challenge.PrizeProduct);
    Add(purse, SettingsOf(catalogue, "contest_participate_reward_"));
    Add(purse, LeastResult);
  }
}

}  // namespace

void CheckPlaying(const Catalogue& catalogue, Findings& findings) {
  auto careers = Careers(catalogue);
  const auto requests = Drawn<Request, &RequestRequirement::RequestId, RequestRequirement>(catalogue);
  const auto battles = Drawn<Battle, &BattleRequirement::BattleId, BattleRequirement>(catalogue);
  for (const auto& challenges : {careers, Contests(catalogue), requests, battles}) CheckLooks(catalogue, challenges, findings);
  for (const auto& challenges : {careers, Contests(catalogue), requests}) CheckHems(catalogue, challenges, findings);
  if (!careers.empty()) careers.erase(careers.begin());
  for (const auto& challenges : {careers, requests, battles}) CheckLentClothes(catalogue, challenges, findings);
  CheckGuests(catalogue, findings);
  CheckPurse(catalogue, findings);
}
