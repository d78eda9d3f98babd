#pragma once
#include "engine/ui/LayoutType.h"
#include "ui/lists/SimpleListView.h"

// A few entries that are all there at once. A layout group on the same object places them:
//   class HintList : public ElementRows<HintElementView> {};
template <class T>
class ElementRows : public SimpleListView {
 public:
  using Items = std::vector<std::shared_ptr<typename T::ElementModel>>;
  struct Fields : SimpleListView::Fields {};

  void ShowItems(const Items& items) { rows_.InitListView(*this, std::make_shared<Items>(items)); }

  std::vector<Ref<T>> Rows() const {
    std::vector<Ref<T>> rows;
    for (const auto& child : Content->Children())
      if (child.get() != Template.Get()) rows.push_back(child->template Get<T>());
    return rows;
  }

  // For templates: the entry is a copy of the element's own template.
  void Furnish() {
    Ref<T> row;
    layout::MakeTarget<T>(&row, Owner(), NameOfType<T>());
    Template = &row->Owner();
    Content = &Owner();
  }

 private:
  SimpleListViewHandler<T> rows_;
};
