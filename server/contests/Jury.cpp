#include "server/contests/Jury.h"

#include <algorithm>
#include <cmath>
#include <initializer_list>
#include <set>

#include "base/Contains.h"
#include "base/Log.h"
#include "data/sqlite/SQLiteConnection.h"
#include "data/stored/RequirementMatcher.h"

using Tovani::KIV::DB::ContestRequirement;
using Pieces = Jury::Pieces;

namespace {

enum Category {
  Dress = 1, Top, Skirt, Shorts, Shoes, Bag, Jacket, Trousers, Swimsuit = 11, Hair = 17, Earrings = 21, Glasses, Hat = 24, Necklace, Ring,
  Jumpsuit, Sleepwear, Tights, Gloves, Camisole, Scarf = 33, Anklet, Blush = 37, Eyes, Brows, Lips, Freckles, FaceArt, Lashes, Bikini = 45,
  Belt = 50, Bracelet = 72, Watch
};
constexpr int Beauty = 2, Accessories = 6;  // kinds of category; clothes are 1

// Black, white, greys, beige and metals go with everything.
constexpr auto StrongColours = std::to_array({1, 2, 3, 4, 5, 6, 7, 11, 16, 17});
constexpr auto Styles = std::to_array({1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 50, 51, 52});

double Share(std::ptrdiff_t count, std::ptrdiff_t enough) { return std::clamp(double(count) / double(enough), 0., 1.); }

// By how much she goes beyond what was asked. None where one piece is all that can be done.
std::optional<double> Beyond(const std::vector<ContestRequirement>& brief, const Pieces& worn) {
  constexpr int Enough = 2;
  double sum = 0;
  int count = 0;
  for (const auto& wish : brief) {
    const bool asksForMore = wish.ColorId > 0 || wish.FeatureId > 0 || wish.BrandId > 0 || wish.MetaId > 0 || wish.isaward > 0;
    if (wish.Quantity < 0 || !asksForMore) continue;
    const auto fitting = std::ranges::count_if(worn, [&](const auto* piece) { return RequirementMatcher::Matches(wish, *piece); });
    sum += Share(fitting - wish.Quantity, Enough), ++count;
  }
  return count ? std::optional(sum / count) : std::nullopt;
}

// The tags of which most pieces have one.
template <std::size_t Count, class Has>
std::vector<int> Leading(std::array<int, Count> tags, std::size_t most, const Pieces& worn, Has has) {
  const auto wearers = [&](int tag) { return std::ranges::count_if(worn, [&](const auto* piece) { return has(*piece, tag); }); };
  std::ranges::stable_sort(tags, std::greater(), wearers);
  return {tags.begin(), tags.begin() + most};
}

// Pieces go together that share the look's style and its two colours.
double Together(const Pieces& worn, bool isMakeup) {
  constexpr int Enough = 4, Colours = 2;
  Pieces chosen;
  std::ranges::copy_if(worn, std::back_inserter(chosen), [&](const auto* piece) {
    return isMakeup ? piece->MetaCategoryId == Beauty && piece->CategoryId > Hair
                    : piece->MetaCategoryId == 1 || piece->MetaCategoryId == Accessories;
  });
  const int style = Leading(Styles, 1, chosen, std::mem_fn(&Jury::Product::HasFeature)).front();
  const auto colours = Leading(StrongColours, Colours, chosen, std::mem_fn(&Jury::Product::HasColor));
  return Share(std::ranges::count_if(chosen, [&](const auto* piece) {
    const auto clashes = [&](int colour) { return piece->HasColor(colour) && !Contains(colours, colour); };
    return piece->HasFeature(style) && std::ranges::none_of(StrongColours, clashes);
  }), Enough);
}

// What the brief forbids isn't missed.
double Complete(const std::vector<ContestRequirement>& brief, const Pieces& worn, bool isMakeup) {
  std::set<int> there;
  for (const auto* piece : worn) there.insert(piece->CategoryId);
  for (const auto& wish : brief)
    if (wish.Quantity < 0) there.insert(wish.CatSubId);
  const auto any = [&](std::initializer_list<int> of) {
    return std::ranges::any_of(of, [&](int category) { return there.contains(category); });
  };
  const bool isDressed = any({Dress, Jumpsuit, Sleepwear, Swimsuit, Bikini}) ||
                         (any({Top, Jacket, Camisole}) && any({Skirt, Shorts, Trousers}));
  const bool hasJewels = any({Earrings, Necklace, Ring, Bracelet, Watch, Anklet});
  const auto parts = isMakeup ? std::array{any({Hair}), any({Eyes}), any({Lips}), any({Blush, Freckles, FaceArt}),
                                         any({Lashes, Brows}), hasJewels}
                              : std::array{any({Hair}), isDressed, any({Shoes}), hasJewels, any({Eyes, Lips}),
                                           any({Bag, Hat, Gloves, Scarf, Belt, Glasses, Tights})};
  return Share(std::ranges::count(parts, true), parts.size());
}

}  // namespace

Jury::Jury(const std::filesystem::path& catalogue) {
  const auto file = catalogue / "app.db";
  if (!std::filesystem::exists(file)) return;
  Safely("the jury's catalogue", [&] {
    SQLite::SQLiteConnection tables(file.string(), SQLite::ReadWrite | SQLite::FullMutex);
    for (const auto& product : tables.Table<Product>().ToList()) products_.emplace(product->ProductId, *product);
  });
}

int Jury::Judge(const std::vector<int>& outfit, const ContestTemplate& contest) const {
  Pieces worn;
  for (const int id : std::set(outfit.begin(), outfit.end()))
    if (const auto product = products_.find(id); product != products_.end()) worn.push_back(&product->second);
  const bool isMakeup = contest.Contest.IsMakeupContest();
  const double together = Together(worn, isMakeup), complete = Complete(contest.Requirements, worn, isMakeup);
  const auto beyond = Beyond(contest.Requirements, worn);
  const double mean = beyond ? (*beyond + together + complete) / 3 : (together + complete) / 2;
  return int(std::lround(Perfect * mean));
}
