#pragma once
#include <string>

#include "base/Fields.h"
#include "base/Ref.h"

class Component;
class JsonView;
class Object;

// Something that happens to a widget, wired by a layout to a method of the screen around it:
//   "OnEnd": "ClosePanel"    "OnEnd": "CheckCallback(2)"
struct LayoutEvent {
  Ref<Component> target;
  std::string method;
  int argument = 0;
  struct Fields : FieldList<&LayoutEvent::target, &LayoutEvent::method, &LayoutEvent::argument> {};

  bool SetFrom(const JsonView&, Object&) { return false; }  // needs Wire: it starts at the widget, not at the top

  explicit operator bool() const { return !method.empty(); }
  void Invoke() const;  // nothing when it isn't wired

  // Looks for the method from the component that has this event upwards: its object, then its parents.
  bool Wire(const std::string& call, const Object& from);
};
