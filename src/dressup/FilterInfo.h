#pragma once
#include <functional>

#include "data/FilterElementViewModel.h"

namespace Tovani::KIV::DB { class Career; }

enum class DressupMainTab { None, ProductTab, LookTab, PoseTab };

// Shared by the tab that shows what meets the wishes, the filter screen and the catalogue.
using SharedFilters = std::shared_ptr<FilterElementList>;

// What the filter screen begins with.
struct FilterInfo {
  int CategoryUIGroup = 0;          // whose categories are offered; 0: all
  int CategoryId = 0, BrandId = 0;  // chosen whatever the list says; 0: none
  std::function<void(const SharedFilters& filters, DressupMainTab tab)> OnApply;
  SharedFilters SelectedFilterList = std::make_shared<FilterElementList>();
  std::shared_ptr<Tovani::KIV::DB::Career> Career;  // may offer fewer categories
};
