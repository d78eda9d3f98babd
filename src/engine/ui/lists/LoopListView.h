#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/lists/ListCore.h"
#include "engine/ui/lists/ListItem.h"

enum class Corner { LeftBottom, LeftTop, RightTop, RightBottom };

// A list whose owner hands out a row for each index that comes into view, made from any of its templates.
class LoopListView : public Component {
 public:
  using IsWidget = void;
  struct ItemTemplate {
    Ref<::Object> Object;  // is switched off and stays out of the list
    std::string Name;
    float Padding = 0;     // the space after each row
    struct Fields : FieldList<&ItemTemplate::Object, &ItemTemplate::Name, &ItemTemplate::Padding> {};
  };
  std::vector<ItemTemplate> Templates;
  bool ItemSnapEnable = false;  // comes to rest with a row in the middle
  struct Fields : FieldList<&LoopListView::Templates, &LoopListView::ItemSnapEnable> {};

  // Answers with none for an index that has nothing to show.
  using Request = std::function<Ref<ListItem>(LoopListView& list, int index)>;

  // The rows in view are there when these return.
  void Init(int count, Request request);
  void SetItemCount(int count, bool resetPosition);
  void RefreshShown() { core_.Refresh(); }
  void MoveTo(int index, float offset = 0);  // that far below the window's beginning

  Ref<ListItem> Take(std::string_view templateName);  // for the request; none when there is no such template
  ItemTemplate* FindTemplate(std::string_view name);
  void AddTemplate(std::string_view type, std::string name);  // the one that all elements of that class are copied from
  void TemplateChanged(std::string_view name) { core_.ForgetTemplate(name); }  // seen after the next call above

  int ItemCount() const { return core_.Count(); }
  int ShownCount() const { return int(core_.Shown().size()); }
  Ref<ListItem> ShownAt(int position) const;     // none out of range
  Ref<ListItem> ShownForIndex(int index) const;  // none when that entry isn't shown

  // From the window's upper left corner, y up: what has scrolled out above has y > 0.
  Vec2 CornerOf(const ListItem& item, Corner corner) const;
  Axis ListAxis() const { return core_.ListAxis(); }
  float ViewportSize() const { return core_.WindowSize(); }  // along the list
  float ViewportWidth() const { return Scroll().Viewport->Width(); }
  float ContentSize() const { return core_.ContentSize(); }
  ScrollView& Scroll() const;

  std::function<void()> OnDraging, OnEndDrag;  // by the player's finger
  Signal<Ref<ListItem>> SnapNearestChanged;
  int SnapNearestIndex() const { return nearest_; }

  void Furnish();
  void OnLateFrame() override;

 private:
  void Connect();
  ListCore::Item RowFor(int index);
  Object& Make(const ItemTemplate& pattern);
  void FindNearest();

  ListCore core_;
  std::vector<std::unique_ptr<::Object>> added_;  // templates
  Request request_;
  bool isConnected_ = false;
  int nearest_ = -1;
  Vec2 window_;
};
