#pragma once
#include <array>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "base/Fields.h"
#include "base/Json.h"
#include "base/Methods.h"
#include "engine/data/Math.h"
#include "engine/scene/Object.h"

class Curve;
class Image;
class Text;
struct BoxStyle;
struct Sprite;
struct TextStyle;

// What layouts may name of a component: its fields, and the methods that events call. Written beside the class, in its .cpp:
//   static const Registered<PopupView> registered;
struct LayoutType {
  // One kind of field value: how a layout sets it, and for references how the thing is made that they lead to.
  struct Kind {
    bool (*set)(void* value, const JsonView& json, Object& root);      // false: the layout gives something else
    void (*make)(void* value, Object& parent, std::string_view name);  // null for plain values
    Object* (*object)(const void* value);                              // that a reference leads to, or null
  };
  struct Field {
    std::string_view name;
    const Kind* kind;
    void* (*at)(Component& component);
  };

  std::string_view name;
  const ComponentType* component;
  void (*furnish)(Component& component);  // gives a fresh one, on an object without children, the parts it needs
  std::span<const Field> fields;
  bool (*hasMethod)(std::string_view name);
  bool (*call)(Component& component, std::string_view method, int argument);
  // "Style", "Caption" and what a widget reads by itself: it may concern several of its parts. False: it has no such thing.
  bool (*setWhole)(Component& component, std::string_view what, const JsonView& value);

  const Field* Find(std::string_view field) const;
  Object* TargetOf(Component& component, std::string_view field) const;  // of a reference field

  static const LayoutType* Of(std::string_view name);
  static const LayoutType* Of(const Component& component) { return Of(component.Type().name); }
  static std::vector<const LayoutType*> All();  // by name
  static void Register(const LayoutType& type);  // which lives for ever
};

namespace layout {

bool SetValue(bool& value, const JsonView& json);
bool SetValue(int& value, const JsonView& json);
bool SetValue(float& value, const JsonView& json);
bool SetValue(std::string& value, const JsonView& json);
bool SetValue(Vec2& value, const JsonView& json);   // [x, y]
bool SetValue(Vec3& value, const JsonView& json);   // [x, y, z]
bool SetValue(Vec4& value, const JsonView& json);   // [x, y, z, w] or one number for all
bool SetValue(Rect& value, const JsonView& json);   // [x, y, width, height]
bool SetValue(Color& value, const JsonView& json);  // a colour of the theme, or "#RRGGBB" with or without alpha
bool SetValue(Curve& value, const JsonView& json);  // a curve of the theme, or its keys
bool SetValue(std::shared_ptr<Sprite>& value, const JsonView& json);   // by its name in the atlas
bool SetValue(std::optional<BoxStyle>& value, const JsonView& json);   // a box of the theme, or one made from it
bool SetValue(TextStyle& value, const JsonView& json);                 // the same for labels, without their colour
template <class E> requires std::is_enum_v<E>
bool SetValue(E& value, const JsonView& json) {
  std::string name;
  const auto found = json.Read(name) ? Parse<E>(name) : std::nullopt;
  if (found) value = *found;
  return found.has_value();
}

Object* FindNamed(const JsonView& json, Object& root);  // the object of that name, the root itself too
Object& MakeChild(Object& parent, std::string_view name);
// Throws std::runtime_error when there is no such field, or it can't be that.
void SetField(Component& component, const LayoutType& type, std::string_view field, const JsonView& value);
void BuildFields(Component& component, const LayoutType& type);  // one child for each field that leads nowhere yet
Object* CopyOfTemplate(std::string_view type, Object& parent, std::string_view name);  // null when that type has no layout of its own
Component& MakeFurnished(std::string_view type, Object& parent, std::string_view name);

template <class T> struct ListOf { static constexpr bool Is = false; };
template <class T> struct ListOf<std::vector<T>> { static constexpr bool Is = true; };
template <class T> struct Target { using Type = void; };
template <class T> struct Target<Ref<T>> { using Type = T; };

// Widgets may bring their own Furnish(); what else they need of BuildFields they ask for there.
template <class T>
void FurnishOne(Component& component) {
  if constexpr (requires(T& one) { one.Furnish(); }) static_cast<T&>(component).Furnish();
  else BuildFields(component, *LayoutType::Of(NameOfType<T>()));
}

// Once per kind of value, not per field: written out forty times for a view, it makes g++ take many seconds.
template <class T>
[[gnu::noinline]] void MakeTarget(void* value, Object& parent, std::string_view name) {
  Ref<T>& reference = *static_cast<Ref<T>*>(value);
  if constexpr (std::is_same_v<T, Object>) reference = &MakeChild(parent, name);
  else if constexpr (std::is_same_v<T, RectTransform>) reference = &MakeChild(parent, name).UiRect();
  else if (Object* copy = CopyOfTemplate(NameOfType<T>(), parent, name)) reference = copy->Get<T>();
  else reference = &static_cast<T&>(MakeFurnished(NameOfType<T>(), parent, name));
}

template <class V>
[[gnu::noinline]] bool Set(void* place, const JsonView& json, Object& root) {
  V& value = *static_cast<V*>(place);
  using T = typename Target<V>::Type;
  if constexpr (!std::is_void_v<T>) {
    Object* found = FindNamed(json, root);
    if (!found) return false;
    if constexpr (std::is_same_v<T, Object>) value = found;
    else if constexpr (std::is_same_v<T, RectTransform>) value = &found->UiRect();
    else value = found->Get<T>();
    return bool(value);
  } else if constexpr (ListOf<V>::Is) {
    value.resize(json.Size());
    for (std::size_t i = 0; i < value.size(); ++i)
      if (!Set<typename V::value_type>(&value[i], json.At(i), root)) return false;
    return true;
  } else if constexpr (requires { value.SetFrom(json, root); }) {
    return value.SetFrom(json, root);
  } else if constexpr (requires { typename V::Fields; }) {
    bool good = true;
    V::Fields::ForEach(value, [&](auto field, auto& inner) {
      if (const JsonView given = json[field.Name]) good = Set<std::remove_reference_t<decltype(inner)>>(&inner, given, root) && good;
    });
    return good;
  } else if constexpr (requires { SetValue(value, json); }) {
    return SetValue(value, json);
  } else {
    return false;  // of a kind that only code sets
  }
}

template <class T>
Object* ObjectOf(const void* place) {
  T* target = static_cast<const Ref<T>*>(place)->Get();
  if constexpr (std::is_same_v<T, Object>) return target;
  else return target ? &target->Owner() : nullptr;
}

template <class V>
constexpr LayoutType::Kind MakeKind() {
  using T = typename Target<V>::Type;
  constexpr bool isThing = std::is_same_v<T, Object> || (std::derived_from<T, Component> && !std::is_abstract_v<T>);
  if constexpr (isThing) return {&Set<V>, &MakeTarget<T>, &ObjectOf<T>};
  else return {&Set<V>, nullptr, nullptr};  // of an interface only a layout can say who fills it
}
template <class V>
inline constexpr LayoutType::Kind KindOf = MakeKind<V>();

template <class T>
bool HasMethod([[maybe_unused]] std::string_view name) {
  if constexpr (requires { typename T::Methods; }) return T::Methods::Has(name);
  else return false;
}

template <class T>
bool Call([[maybe_unused]] Component& component, [[maybe_unused]] std::string_view name, [[maybe_unused]] int argument) {
  if constexpr (requires { typename T::Methods; }) return T::Methods::Call(static_cast<T&>(component), name, argument);
  else return false;
}

void SetLabelStyle(Text& text, const JsonView& style);   // a label of the theme, or one made from it
void SetBoxStyle(Image& image, const JsonView& style);   // the same for boxes

template <class T>
bool SetWhole([[maybe_unused]] Component& component, [[maybe_unused]] std::string_view what, [[maybe_unused]] const JsonView& value) {
  [[maybe_unused]] std::string text;
  if constexpr (std::is_same_v<T, Text>) {
    if (what == "Style") return SetLabelStyle(static_cast<T&>(component), value), true;
  } else if constexpr (std::is_same_v<T, Image>) {
    if (what == "Style") return SetBoxStyle(static_cast<T&>(component), value), true;
  } else if constexpr (requires(T& widget) { widget.SetStyle(std::string_view(text)); }) {
    if (what == "Style" && value.Read(text)) return static_cast<T&>(component).SetStyle(std::string_view(text)), true;
  }
  if constexpr (requires(T& widget) { widget.SetFromLayout(what, value); })
    if (static_cast<T&>(component).SetFromLayout(what, value)) return true;
  if constexpr (requires(T& widget) { widget.SetLabel(text); })
    if (what == "Caption" && value.Read(text)) return static_cast<T&>(component).SetLabel(text), true;
  return false;
}

template <class T>
constexpr auto FieldsOf() {
  if constexpr (requires { typename T::Fields; }) {
    std::array<LayoutType::Field, T::Fields::Count> fields{};
    T::Fields::ForEach([&, at = fields.begin()](auto field) mutable {
      using Field = decltype(field);
      const auto place = [](Component& component) -> void* { return &(static_cast<T&>(component).*Field::Pointer); };
      *at++ = {field.Name, &KindOf<typename Field::Type>, place};
    });
    return fields;
  } else {
    return std::array<LayoutType::Field, 0>{};
  }
}

template <class T> inline constexpr auto Fields = FieldsOf<T>();
template <class T>
inline constexpr LayoutType TypeFor{NameOfType<T>(), &components::TypeOf<T>, &FurnishOne<T>, Fields<T>,
                                    &HasMethod<T>, &Call<T>, &SetWhole<T>};

}  // namespace layout

template <class T>
struct Registered {
  Registered() { LayoutType::Register(layout::TypeFor<T>); }
};
