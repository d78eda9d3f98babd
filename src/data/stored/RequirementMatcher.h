#pragma once
#include <algorithm>
#include <set>

#include "data/stored/Product.h"

// The one rule by which a look meets what a challenge asks for. Contests, careers, requests and battles keep their
// requirements in tables of their own, with the same columns.
namespace RequirementMatcher {

// Either will do where there is an alternative; where neither is given, everything does.
template <class Is>
bool IsEither(int wanted, int alternative, Is&& is) {
  if (wanted <= 0 && alternative <= 0) return true;
  return (wanted > 0 && is(wanted)) || (alternative > 0 && is(alternative));
}

// Whether a worn product is one of those that the requirement speaks of. That it may have to be unused isn't asked here.
template <class Requirement>
bool Matches(const Requirement& requirement, const Tovani::KIV::DB::Stored::Product& product) {
  const auto equals = [](int value) { return [value](int id) { return value == id; }; };
  if constexpr (requires { requirement.DealId; })
    if (!IsEither(requirement.DealId, requirement.DealOrId, equals(product.DealId))) return false;
  return (requirement.isaward < 1 || product.IsUsageContestAward()) &&
         IsEither(requirement.CatSubId, requirement.CatSubOrId, equals(product.CategoryId)) &&
         IsEither(requirement.MetaId, requirement.MetaOrId, equals(product.MetaCategoryId)) &&
         IsEither(requirement.ProductId, requirement.ProductOrId, equals(product.ProductId)) &&
         IsEither(requirement.BrandId, requirement.BrandOrId, equals(product.BrandId)) &&
         IsEither(requirement.ColorId, requirement.ColorOrId, [&](int id) { return product.HasColor(id); }) &&
         IsEither(requirement.FeatureId, requirement.FeatureOrId, [&](int id) { return product.HasFeature(id); });
}

template <class Requirement, class Product>
bool Counts(const Requirement& requirement, const Product& product) {
  return Matches(requirement, product) && !(requirement.HasToBeUnused && product.HasUsed());
}

// At least so many of them, or none at all.
inline bool IsEnough(int count, int quantity) { return quantity >= 1 ? count >= quantity : quantity == -1 && count == 0; }

// Whether a look has what the requirement asks for. It notes how many products match.
template <class Requirement, class Look>
bool IsMet(Requirement& requirement, const Look& look) {
  std::set<int> counted;
  requirement.FullfillCount = 0;
  for (const auto& product : look) {
    if constexpr (requires { requirement.NeedUnique; })
      if (requirement.NeedUnique && !counted.insert(product->ProductId).second) continue;
    if (Counts(requirement, *product)) ++requirement.FullfillCount;
  }
  return IsEnough(requirement.FullfillCount, requirement.Quantity);
}

template <class Requirements, class Look>
int CountMet(const Requirements& requirements, const Look& look) {
  return int(std::ranges::count_if(requirements, [&](const auto& one) { return IsMet(*one, look); }));
}

}  // namespace RequirementMatcher
