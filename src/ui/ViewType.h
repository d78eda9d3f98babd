#pragma once
#include <string_view>
#include <vector>

#include "base/Fields.h"
#include "base/Methods.h"
#include "engine/scene/Object.h"

// What a layout may name of a view: its fields with their kinds, and the methods that events call.
struct ViewType {
  struct Field {
    std::string_view name;
    std::string_view kind;  // "Text", "Button"
  };

  std::string_view name;
  std::vector<Field> fields;
  void (*build)(Object& root);  // makes a template: the view, and one child of the right kind for every field
  bool (*hasMethod)(std::string_view name);
  bool (*call)(Component& view, std::string_view method, int argument);
};

namespace views {

template <class Widget> Widget WidgetOf(Ref<Widget>);

// Once per kind of widget, not per field: inlined forty times into Build, it made g++ take 14 seconds.
template <class Widget>
[[gnu::noinline]] void Place(Object& root, std::string_view name, Ref<Widget>& field) {
  field = &root.AddChild(std::string(name)).Add<Widget>();
}

template <class View>
void Build(Object& root) {
  View::Fields::ForEach(root.Add<View>(), [&](auto field, auto& widget) { Place(root, field.Name, widget); });
}

template <class Field>
[[gnu::noinline]] void AddField(ViewType& type, std::string_view name) {
  type.fields.push_back({name, NameOfType<decltype(WidgetOf(Field{}))>()});
}

template <class View>
bool Call(Component& view, std::string_view method, int argument) {
  return View::Methods::Call(static_cast<View&>(view), method, argument);
}

}  // namespace views

// Goes into the view's .cpp, where its widgets are complete types.
template <class View>
ViewType Describe() {
  ViewType type{NameOfType<View>(), {}, &views::Build<View>, &View::Methods::Has, &views::Call<View>};
  View::Fields::ForEach([&](auto field) { views::AddField<typename decltype(field)::Type>(type, field.Name); });
  return type;
}
