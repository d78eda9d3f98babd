#pragma once
#include <functional>

#include "engine/input/PointerHandlers.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/lists/ListAdapter.h"

// One dot for each page of a carousel. A tap on a dot goes there.
class DiscreteScrollbar : public Graphic, public ClickHandler {
 public:
  Ref<ListAdapter> List;  // none: the one above it
  ::Color CurrentColor;
  struct Fields : JoinedFields<Graphic::Fields, FieldList<&DiscreteScrollbar::List, &DiscreteScrollbar::CurrentColor>> {};

  std::function<int()> PageCount;
  std::function<void(int page)> OnPageTapped;  // none: the list scrolls there
  int CurrentPage() const;

  void OnCreated() override;
  void OnPointerClick(const PointerEvent& event) override;
  void Draw(Painter& painter) const override;

 private:
  int Pages() const { return PageCount ? PageCount() : 0; }
  float Step() const;
};
