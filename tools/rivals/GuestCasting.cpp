#include "tools/rivals/GuestCasting.h"

#include <algorithm>
#include <array>
#include <numeric>
#include <random>

#include "base/Format.h"
#include "data/db/Category.h"
#include "data/db/Item.h"
#include "server/contests/Jury.h"
#include "tools/rivals/Casting.h"

using namespace Tovani::KIV::DB;

namespace {

bool Is(const Product& product, std::initializer_list<int> categories) { return std::ranges::count(categories, product.CategoryId) > 0; }
bool IsHerself(const Product& product) { return Is(product, {Category::SkinTone, Category::FaceShape}); }
bool IsHerOwn(const Product& product) {
  return IsHerself(product) || Is(product, {Category::HairStyles, Category::Eyebrows, Category::FacialFeatures, Category::Glasses});
}
bool IsForSomeOccasions(const Product& product) {
  return Is(product, {Category::SwimWearId, Category::Bikinis, Category::Sleepwear, Category::Tattoo, Category::Glasses});
}

struct Guest {
  Outfit Own;
  int Looks = 0;
};

// What a look has to be, and what it can be made of.
struct Brief {
  const ContestTemplate& Contest;
  const Guest& Wearer;
  std::vector<Stylist::Wish> Wishes;
  Outfit Choice;
  int GoodEnough = 0;  // for the jury
};

class GuestCasting {
 public:
  GuestCasting(const Catalogue& catalogue, const std::filesystem::path& databases)
      : products_(catalogue.All<Product>()), cuts_(CutsIn(catalogue)), templates_(databases), jury_(databases), stylist_(catalogue) {
    for (const auto& product : products_) product->SetAppDataService(catalogue.Game), byId_[product->ProductId] = product.get();
    for (const auto& [type, contests] : templates_.In("en"))
      for (const auto& contest : contests)
        for (const auto& look : contest.Looks) Remember(contest, look);
  }

  std::string Rows() {
    std::string rows;
    for (const auto& [type, contests] : templates_.In("en"))
      for (const auto& contest : contests)
        for (int place = 1; place <= Places; ++place)
          if (const int id = contest.Contest.ContestId * 100 + place; !std::ranges::count(contest.Looks, id, &ContestTemplate::Look::Id))
            rows += Row(contest, id);
    return rows;
  }

 private:
  static constexpr int Places = 10;

  void Remember(const ContestTemplate& contest, const ContestTemplate::Look& look) {
    Guest& guest = guests_[look.Guest];
    for (const int id : look.Outfit) {
      const Product* product = byId_.at(id);
      worn_[product].insert(contest.Contest.ContestId);
      if (guest.Looks == 0 && IsHerOwn(*product)) guest.Own.push_back(product);
    }
    ++guest.Looks;
    invited_.emplace(contest.Contest.ContestId, look.Guest);
    marks_[contest.Contest.IsMakeupContest()].push_back(jury_.Judge(look.Outfit, contest));
  }

  std::string Row(const ContestTemplate& contest, int id) {
    constexpr auto Poses = std::to_array({409, 410, 411, 19685, 19686});
    constexpr auto Expressions = std::to_array({430, 431, 511, 19690, 19691, 19692});
    dice_.seed(unsigned(id));
    const int number = Invite(contest.Contest.ContestId);
    Guest& guest = guests_.at(number);
    const auto& marks = marks_.at(contest.Contest.IsMakeupContest());
    const Outfit look = Dress({contest, guest, WishesFor(contest), ChoiceFor(contest), AnyOf(marks)});
    ++guest.Looks;
    std::string wears;
    for (const Product* product : look)
      worn_[product].insert(contest.Contest.ContestId), wears += Format("{0}{1}", wears.empty() ? "" : " ", product->ProductId);
    return Format("Y,{0},{1},{2},{3},{4},{5}\n", id, contest.Contest.ContestId, AnyOf(Poses), AnyOf(Expressions), wears, number);
  }

  // Whoever has been in the fewest contests so far, and isn't in this one.
  int Invite(int contest) {
    std::vector<int> numbers;
    for (const auto& [number, guest] : guests_)
      if (!invited_.contains({contest, number})) numbers.push_back(number);
    std::ranges::shuffle(numbers, dice_);
    const int number = *std::ranges::min_element(numbers, {}, [&](int one) { return guests_.at(one).Looks; });
    invited_.emplace(contest, number);
    return number;
  }

  std::vector<Stylist::Wish> WishesFor(const ContestTemplate& contest) const {
    std::vector<Stylist::Wish> wishes = stylist_.ToBeDressed();
    for (const auto& row : contest.Requirements)
      wishes.push_back({[&row](const Product& product) { return RequirementMatcher::Matches(row, product); }, row.Quantity});
    return wishes;
  }

  // From the shop, so that whoever sees it can have it, too.
  Outfit ChoiceFor(const ContestTemplate& contest) const {
    const auto isAskedFor = [&](const Product& product) {
      return std::ranges::any_of(contest.Requirements, [&](const auto& row) { return Is(product, {row.CatSubId, row.CatSubOrId}); });
    };
    Outfit choice;
    for (const auto& product : products_)
      if (product->ProductType() == ProductType::Ozu && product->Item() && !product->IsHidden && !IsHerself(*product) &&
          !IsForBeachOrBride(*product) && !stylist_.IsHeadscarf(*product) && (!IsForSomeOccasions(*product) || isAskedFor(*product)))
        choice.push_back(product.get());
    return choice;
  }

  // What stays on early can be in the way of something better: she begins anew some times.
  Outfit Dress(const Brief& brief) {
    constexpr int Times = 4;
    Outfit best = brief.Wearer.Own;
    for (int i = 0; i < Times; ++i)
      if (Outfit look = TryOn(brief); ValueOf(look, brief) > ValueOf(best, brief)) best = std::move(look);
    return best;
  }

  // Begins as she is, and tries on one or two things after the other: a top for a dress needs a skirt. What is no worse stays on.
  Outfit TryOn(const Brief& brief) {
    constexpr int Tries = 4000;
    Outfit look = brief.Wearer.Own;
    for (int i = 0, value = ValueOf(look, brief); i < Tries; ++i) {
      Outfit other = look;
      for (int pieces = 1 + i % 2; pieces > 0; --pieces) PutOnOrTakeOff(other, AnyOf(brief.Choice));
      if (const int worth = ValueOf(other, brief); worth >= value) look = std::move(other), value = worth;
    }
    return look;
  }

  void PutOnOrTakeOff(Outfit& look, const Product* one) const {
    const bool wasOn = std::ranges::count(look, one) > 0;
    std::erase_if(look, [&](const Product* worn) { return worn == one || stylist_.Conflict(*worn, *one); });
    if (!wasOn) look.push_back(one);
  }

  // How far down a garment comes. Other things have lengths of another kind.
  int HemOf(const Product& product) const {
    constexpr std::string_view Hems[] = {"crop", "waist", "hip", "short", "mini", "knee", "midi", "calf", "ankle", "floor"};
    const auto hem = std::ranges::find(Hems, cuts_.at(product.ProductId).Length);
    return hem == std::end(Hems) ? -1 : int(hem - Hems);
  }

  // Gowns hide her shoes, trousers her socks, long sleeves a tattoo, and coats all that doesn't come out below them.
  bool Hides(const Product& over, const Product& one) const {
    constexpr int Ankle = 8, Floor = 9;
    const std::string& sleeve = cuts_.at(over.ProductId).Sleeve;
    if (!IsGarment(over)) return false;
    if (Is(one, {Category::ShoesId})) return HemOf(over) == Floor && !Is(over, {Category::PantsId, Category::Jumpsuits});
    if (Is(one, {Category::Hosiery, Category::Anklets})) return HemOf(over) >= Ankle;
    if (Is(one, {Category::Tattoo})) return sleeve == "long" || sleeve == "bell" || sleeve == "kimono";
    return Is(over, {Category::CoatsId}) && &over != &one && (IsGarment(one) || Is(one, {Category::Belts})) && HemOf(over) >= HemOf(one);
  }

  // Nobody makes out what is on her face or on a shoe when the photo shows all of her, nor a small tattoo, a bow at her back, or pearls
  // along an edge.
  bool CanBeSeen(const Product& product, const ContestRequirement& wish) const {
    constexpr int Bow = 35, Pearls = 36;
    const Cut& cut = cuts_.at(product.ProductId);
    const auto has = [&](std::string_view word) { return cut.Trim.find(word) != std::string::npos; };
    if (Is(product, {Category::ShoesId})) return wish.CatSubId == product.CategoryId;
    if (Is(product, {Category::Tattoo})) return cut.Length == "arm" || cut.Length == "hand";
    if (wish.FeatureId == Bow && (has("back") || !(has("bow") || has("tie")))) return false;
    if (wish.FeatureId == Pearls && has("neckline")) return false;
    if (IsFace(product)) return Is(product, {Category::HairStyles});
    return !Is(product, {Category::Earrings, Category::Rings, Category::Anklets});
  }

  // How well a look shows what was wished for: less with each piece that hides it.
  double Seen(const ContestRequirement& wish, const Outfit& look) const {
    std::vector<double> shares;
    for (const Product* one : look)
      if (RequirementMatcher::Matches(wish, *one) && CanBeSeen(*one, wish))
        shares.push_back(1. / double(1 + std::ranges::count_if(look, [&](const Product* over) { return Hides(*over, *one); })));
    std::ranges::sort(shares, std::greater());
    shares.resize(std::size_t(std::max(wish.Quantity, 0)));
    return std::accumulate(shares.begin(), shares.end(), 0.);
  }

  int ValueOf(const Outfit& look, const Brief& brief) const {
    constexpr int Asked = 10'000, AndSeen = 3'000, Usual = 500, Own = 300, EachPiece = 12, SeenBefore = 8, SeenHere = 1'000;
    std::vector<int> ids;
    for (const Product* product : look) ids.push_back(product->ProductId);
    int value = std::min(jury_.Judge(ids, brief.Contest), brief.GoodEnough) + TasteOf(look);
    for (const auto& wish : brief.Wishes) {
      const auto count = int(std::ranges::count_if(look, [&](const Product* one) { return wish.Matches(*one); }));
      value += Asked * (wish.Quantity < 0 ? -count : std::min(count, wish.Quantity));
    }
    if (!brief.Contest.Contest.IsMakeupContest())
      for (const auto& wish : brief.Contest.Requirements) value += int(AndSeen * Seen(wish, look));
    for (const int category : {Category::ShoesId, Category::Lips})
      value += Usual * int(std::ranges::count(look, category, &Product::CategoryId));
    for (const Product* own : brief.Wearer.Own) value += Own * int(std::ranges::count(look, own));
    for (const Product* product : look) {
      value -= EachPiece;
      if (const auto worn = worn_.find(product); !IsFace(*product) && worn != worn_.end())
        value -= SeenBefore * int(worn->second.size()) + SeenHere * int(worn->second.count(brief.Contest.Contest.ContestId));
    }
    return value;
  }

  template <class List> typename List::value_type AnyOf(const List& list) { return list[dice_() % list.size()]; }

  const Catalogue::Rows<Product> products_;
  std::map<int, const Product*> byId_;
  const std::map<int, Cut> cuts_;
  const ContestTemplates templates_;
  const Jury jury_;
  const Stylist stylist_;
  std::map<int, Guest> guests_;
  std::map<const Product*, std::multiset<int>> worn_;  // to which contests
  std::set<std::pair<int, int>> invited_;              // contest and guest
  std::map<bool, std::vector<int>> marks_;             // of the looks that are there: those for make-up, and the others
  std::mt19937 dice_;
};

}  // namespace

std::string MissingLooks(const Catalogue& catalogue, const std::filesystem::path& databases) {
  return GuestCasting(catalogue, databases).Rows();
}
