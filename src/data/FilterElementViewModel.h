#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/data/Math.h"

enum class FilterTag {
  None, SpecificItem, NotSpecificItem, MetaCategory, Category, Brand, Color, Feature, Owned, NotOwned, Bookmarked, NotBookmarked,
  Level, Deal, IgnoreLevel, Used, Unused,
  ContestAward
};

// One wish of somebody who looks for products: "of this brand", "not owned yet". Wishes of one kind are alternatives, those of
// different kinds must all be met.
class FilterElementViewModel {
 public:
  FilterElementViewModel() = default;
  FilterElementViewModel(FilterTag tag, int id, std::string displayName = "", std::string iconPath = "")
      : Tag(tag), Id(id), DisplayName(std::move(displayName)), IconPath(std::move(iconPath)) {}

  FilterTag Tag = FilterTag::None;
  int Id = 0;
  std::string DisplayName, IconPath;
  ::Color Color{0, 1, 1, 1};  // of a colour's swatch; this one means none

  // The same wish, however it is shown.
  bool operator==(const FilterElementViewModel& other) const { return Tag == other.Tag && Id == other.Id; }
};

using FilterElementList = std::vector<std::shared_ptr<FilterElementViewModel>>;
