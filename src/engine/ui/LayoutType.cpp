#include "engine/ui/LayoutType.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include "base/Require.h"
#include "engine/ui/Event.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Template.h"
#include "engine/ui/Text.h"
#include "engine/ui/Theme.h"
#include "engine/ui/Widgets.h"

namespace {

std::map<std::string_view, const LayoutType*>& Types() {
  static std::map<std::string_view, const LayoutType*> types;
  return types;
}

// A number, or a length of the theme.
bool ReadLength(float& length, const JsonView& json) {
  std::string name;
  if (json.Read(name)) length = Theme::Instance().Length(name);
  return !name.empty() || json.Read(length);
}

template <std::size_t Count>
bool ReadNumbers(float* const (&numbers)[Count], const JsonView& json) {
  if (json.Size() != Count) return false;
  for (std::size_t i = 0; i < Count; ++i)
    if (!ReadLength(*numbers[i], json.At(i))) return false;
  return true;
}

bool SetEvent(Component& component, const LayoutType::Field& field, const JsonView& json) {
  std::string call;
  return field.kind == &layout::KindOf<LayoutEvent> && json.Read(call) &&
         static_cast<LayoutEvent*>(field.at(component))->Wire(call, component.Owner());
}

}  // namespace

void LayoutType::Register(const LayoutType& type) {
  Require(Types().emplace(type.name, &type).second, "a layout type is registered once");
}

const LayoutType* LayoutType::Of(std::string_view name) {
  const auto found = Types().find(name);
  return found == Types().end() ? nullptr : found->second;
}

std::vector<const LayoutType*> LayoutType::All() {
  std::vector<const LayoutType*> all;
  for (const auto& [name, type] : Types()) all.push_back(type);
  return all;
}

const LayoutType::Field* LayoutType::Find(std::string_view field) const {
  const auto found = std::find_if(fields.begin(), fields.end(), [&](const Field& one) { return one.name == field; });
  return found == fields.end() ? nullptr : &*found;
}

Object* LayoutType::TargetOf(Component& component, std::string_view name) const {
  const Field* field = Find(name);
  return field && field->kind->object ? field->kind->object(field->at(component)) : nullptr;
}

namespace layout {

bool SetValue(bool& value, const JsonView& json) { return json.Read(value); }
bool SetValue(int& value, const JsonView& json) { return json.Read(value); }
bool SetValue(float& value, const JsonView& json) { return ReadLength(value, json); }
bool SetValue(std::string& value, const JsonView& json) { return json.Read(value); }
bool SetValue(Vec2& value, const JsonView& json) { return ReadNumbers({&value.x, &value.y}, json); }
bool SetValue(Vec3& value, const JsonView& json) { return ReadNumbers({&value.x, &value.y, &value.z}, json); }
bool SetValue(Vec4& value, const JsonView& json) {
  if (ReadLength(value.x, json)) return value = {value.x, value.x, value.x, value.x}, true;
  return ReadNumbers({&value.x, &value.y, &value.z, &value.w}, json);
}

bool SetValue(Rect& value, const JsonView& json) { return ReadNumbers({&value.x, &value.y, &value.width, &value.height}, json); }

bool SetValue(Color& value, const JsonView& json) {
  std::string name;
  if (json.Read(name)) value = Theme::Instance().Color(name);
  return !name.empty();
}

bool SetValue(Curve& value, const JsonView& json) {
  value = Theme::Instance().ReadCurve(json);
  return !value.Keys.empty();
}

bool SetValue(std::shared_ptr<Sprite>& value, const JsonView& json) {
  std::string name;
  if (json.Read(name)) value = Templates::FindSprite(name);
  return value != nullptr;
}

bool SetValue(std::optional<BoxStyle>& value, const JsonView& json) {
  value = Theme::Instance().ReadBox(json);
  return true;
}

bool SetValue(TextStyle& value, const JsonView& json) {
  value = Theme::Instance().ReadLabel(json).text;
  return true;
}

void SetLabelStyle(Text& text, const JsonView& style) { text.SetStyle(Theme::Instance().ReadLabel(style)); }
void SetBoxStyle(Image& image, const JsonView& style) { image.Box = Theme::Instance().ReadBox(style); }

Object* FindNamed(const JsonView& json, Object& root) {
  std::string name;
  if (!json.Read(name)) return nullptr;
  return root.Name() == name ? &root : root.FindChild(name);
}

Object& MakeChild(Object& parent, std::string_view name) {
  Object& child = parent.AddChild(std::string(name));
  child.UiRect();
  return child;
}

Object* CopyOfTemplate(std::string_view type, Object& parent, std::string_view name) {
  const Object* pattern = Templates::HasLayout(type) ? Templates::Find(type) : nullptr;
  if (!pattern) return nullptr;
  Object& copy = pattern->CopyTo(parent);
  copy.SetName(std::string(name));
  return &copy;
}

Component& MakeFurnished(std::string_view name, Object& parent, std::string_view childName) {
  RegisterWidgets();
  const LayoutType* type = LayoutType::Of(name);
  if (!type) throw std::logic_error(std::string(name) + " is not registered for layouts");
  Component& component = MakeChild(parent, childName).Attach(*type->component);
  type->furnish(component);
  return component;
}

void SetField(Component& component, const LayoutType& type, std::string_view name, const JsonView& value) {
  if (type.setWhole(component, name, value)) return;
  const LayoutType::Field* field = type.Find(name);
  if (!field) throw std::runtime_error("there is no such field");
  Object* top = &component.Owner();
  while (top->Parent()) top = top->Parent();
  if (!field->kind->set(field->at(component), value, *top) && !SetEvent(component, *field, value))
    throw std::runtime_error("it can't be that");
}

void BuildFields(Component& component, const LayoutType& type) {
  for (const LayoutType::Field& field : type.fields)
    if (field.kind->make && !field.kind->object(field.at(component))) field.kind->make(field.at(component), component.Owner(), field.name);
}

}  // namespace layout
