#pragma once
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/ScrollView.h"
#include "engine/ui/lists/ItemSizes.h"

class Object;

// A long list of which only the rows in view exist. Their objects are used again, and what a movement costs doesn't
// depend on the number of rows. Rows that were never seen count as large as the first one that was.
class ListCore {
 public:
  struct Item {
    Ref<Object> object;  // none: this row takes no room
    float size = 0;      // along the list, with the space after it
  };
  struct Row {
    int index = 0;
    Item item;
    std::string pool;
    bool isStale = false;  // made from a template that has changed since
  };
  enum class Keep { Start, End };  // which end of the content, or of a row, stays where it is

  std::function<Item(int index)> Ask;  // takes an object from Take() and fills it
  float PaddingStart = 0, PaddingEnd = 0;
  float Margin = 0;        // rows that near to the window exist too
  bool IsEndless = false;  // after the last row comes the first; all rows together must be longer than the window

  void Attach(ScrollView& scroll);

  // Each of these asks for all rows in view before it returns. Only an insertion below them leaves them as they are.
  void Reset(int count, float estimate);           // a new list, from its start
  void SetCount(int count, Keep keep = Keep::Start);
  void Insert(int index, int count, Keep keep);
  void Remove(int index, int count, Keep keep);
  void Resize(int index, float size, Keep keep = Keep::Start);
  void Refresh();
  void Refresh(int index);                         // that row only
  void MoveTo(float offset);                       // kept within the ends

  void Update();  // after a movement, or when the window has another size
  void Clear();   // no row is left in view, until the next Update()

  // For Ask: a used object of that pool, or a new one. It is active.
  Object& Take(std::string_view pool, const std::function<Object&()>& make);
  void ForgetTemplate(std::string_view pool);  // its rows are made anew when they are asked for again

  int Count() const { return count_; }
  std::vector<const Row*> Shown() const;     // in order; those that take no room are left out
  const Row* Find(int index) const;          // none when it isn't shown
  float SizeOf(int index) const { return sizes_.SizeOf(index); }
  float ContentSize() const { return PaddingStart + float(sizes_.Total()) + PaddingEnd; }
  float WindowSize() const { return Along(scroll_->Viewport->Size(), ListAxis()); }
  float Offset() const { return Along(scroll_->Offset(), ListAxis()); }
  // What brings a point of a row to a point of the window, both in fractions from their start.
  float OffsetFor(int index, float windowPart, float rowPart) const;
  float StartInWindow(const Row& row) const;  // below zero when it begins before the window

  Axis ListAxis() const { return axis_; }  // stays when scrolling is switched off
  ScrollView& Scroll() const { return *scroll_; }

 private:
  int Rounds() const { return IsEndless ? 3 : 1; }
  double From() const { return double(Offset() - PaddingStart - Margin); }
  double To() const { return double(Offset() - PaddingStart + WindowSize() + Margin); }
  void Rebase(float by) { scroll_->Rebase(With({}, ListAxis(), by)); }

  void Change(Keep keep, const std::function<void()>& change);
  void ShowAllAt(float offset);
  void Recenter();
  void ReleaseOutside();
  void Fill();
  void Show(int place);
  void SetSize(int index, float size);
  void FitContent();
  void Place(int place, const Row& row) const;
  void Release(const Row& row);
  void PutIdleAway();

  Ref<ScrollView> scroll_;
  Axis axis_ = Axis::Vertical;
  ItemSizes sizes_;  // of an endless list: three rounds
  int count_ = 0;
  float estimate_ = 0;
  bool isGuess_ = false, isUpdating_ = false;
  std::map<int, Row> shown_;  // by their place in sizes_
  std::map<std::string, std::vector<Ref<Object>>, std::less<>> idle_;
  std::string pool_;  // that the last object was taken from
};
