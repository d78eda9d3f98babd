#include "engine/ui/Template.h"

#include <algorithm>
#include <map>

#include "base/Log.h"
#include "base/io/WholeFile.h"
#include "engine/data/SpriteAtlas.h"
#include "engine/files/Content.h"
#include "engine/ui/LayoutType.h"
#include "engine/ui/LinearLayoutGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Widgets.h"

namespace {

struct Made {
  std::unique_ptr<Object> pattern;
  std::vector<std::string> faults;
};

std::map<std::string, Made, std::less<>> made;
std::string ReadLayout(std::string_view name) {
  return ReadWholeFile(ContentFile("layouts") / std::string(name).append(".json")).value_or("");
}
Templates::Source source = &ReadLayout;

struct Anchor {
  Vec2 low, high, pivot;
};

// "top" hangs at the middle of the upper edge; "stretchTop" runs along it.
const std::map<std::string_view, Anchor> Anchors = {
    {"center", {{0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}}},   {"top", {{0.5f, 1}, {0.5f, 1}, {0.5f, 1}}},
    {"bottom", {{0.5f, 0}, {0.5f, 0}, {0.5f, 0}}},            {"left", {{0, 0.5f}, {0, 0.5f}, {0, 0.5f}}},
    {"right", {{1, 0.5f}, {1, 0.5f}, {1, 0.5f}}},             {"topLeft", {{0, 1}, {0, 1}, {0, 1}}},
    {"topRight", {{1, 1}, {1, 1}, {1, 1}}},                   {"bottomLeft", {{0, 0}, {0, 0}, {0, 0}}},
    {"bottomRight", {{1, 0}, {1, 0}, {1, 0}}},                {"stretch", {{0, 0}, {1, 1}, {0.5f, 0.5f}}},
    {"stretchTop", {{0, 1}, {1, 1}, {0.5f, 1}}},              {"stretchBottom", {{0, 0}, {1, 0}, {0.5f, 0}}},
    {"stretchMiddle", {{0, 0.5f}, {1, 0.5f}, {0.5f, 0.5f}}},  {"stretchLeft", {{0, 0}, {0, 1}, {0, 0.5f}}},
    {"stretchRight", {{1, 0}, {1, 1}, {1, 0.5f}}},            {"stretchCenter", {{0.5f, 0}, {0.5f, 1}, {0.5f, 0.5f}}},
};

// Puts one layout onto one template.
class LayoutReader {
 public:
  LayoutReader(Object& root, std::vector<std::string>& faults) : root_(root), faults_(faults) {}

  void Read(const JsonView& json) {
    Place(root_, json);
    ReadChildren(root_, json["children"]);  // first the objects and their components, so that fields can name each of them
    AddComponents(root_, json);
    for (const auto& [object, node] : nodes_) AddComponents(*object, node);
    ReadComponents(root_, json);
    for (const auto& component : root_.GetAll<Component>())
      if (const LayoutType* type = LayoutType::Of(*component)) ReadOwnFields(*component, *type, json);
    for (const auto& [object, node] : nodes_) ReadComponents(*object, node);
    CheckFields(json);
  }

 private:
  void Fault(const Object& at, std::string_view what) { faults_.push_back(root_.Name() + ", " + at.Name() + ": " + std::string(what)); }

  void ReadChildren(Object& parent, const JsonView& children) {
    for (std::size_t i = 0; i < children.Size(); ++i) {
      const JsonView node = children.At(i);
      std::string name;
      if (!node["name"].Read(name)) name = "Decoration";
      Object& child = ObjectFor(node, name, parent);
      child.SetParent(&parent, Placing::KeepLocal);
      child.MoveToLast();
      Place(child, node);
      ReadChildren(child, node["children"]);
      nodes_.emplace_back(&child, node);
    }
  }

  Object& ObjectFor(const JsonView& node, const std::string& name, Object& parent) {
    std::string like;
    if (!node["template"].Read(like)) {
      Object* found = FieldNamed(name, parent);
      if (!found && node["name"]) found = OfFrame(name, parent);
      return found ? *found : layout::MakeChild(parent, name);
    }
    const Object* pattern = Templates::Find(like);
    if (!pattern) return Fault(parent, "there is no template " + like), layout::MakeChild(parent, name);
    Object& copy = pattern->CopyTo(parent);
    copy.SetName(name);
    return copy;
  }

  // What the frame has put there, for the screen to go on with.
  Object* OfFrame(const std::string& name, const Object& parent) const {
    const auto isPlaced = [&](const Object* one) {
      return std::ranges::any_of(nodes_, [&](const auto& node) { return node.first == one; });
    };
    for (const auto& child : parent.Children())
      if (child->Name() == name && !isPlaced(child.get())) return child.get();
    return nullptr;
  }

  // The widget of a field of the component around it: of a composite widget inside it, else of the screen.
  Object* FieldNamed(const std::string& name, Object& parent) {
    for (Object* at = &parent; at; at = at == &root_ ? nullptr : at->Parent())
      for (const auto& component : at->GetAll<Component>())
        if (const LayoutType* type = LayoutType::Of(*component))
          if (Object* found = type->TargetOf(*component, name)) return found;
    return nullptr;
  }

  void Place(Object& object, const JsonView& node) try {
    RectTransform& rect = object.UiRect();
    std::string anchor;
    if (node["anchor"].Read(anchor)) SetAnchor(object, rect, anchor);
    if (Vec4 margins; node["margins"] && layout::SetValue(margins, node["margins"])) {  // left, bottom, right, top
      rect.SetOffsetMin({margins.x, margins.y});
      rect.SetOffsetMax({-margins.z, -margins.w});
    }
    Vec2 value;
    if (node["pivot"]) layout::SetValue(rect.Pivot, node["pivot"]);
    if (layout::SetValue(value, node["size"])) rect.SizeDelta = value;
    if (layout::SetValue(value, node["at"])) rect.AnchoredPosition = value;
    if (float scale; node["scale"].Read(scale)) object.SetLocalScale({scale, scale, 1});
    if (float turn; node["turn"].Read(turn)) object.SetLocalAngles({0, 0, turn});
    if (bool active; node["active"].Read(active)) object.SetActive(active);
    if (std::string tag; node["tag"].Read(tag)) object.SetTag(tag);
  } catch (const std::exception& error) {
    Fault(object, error.what());
  }

  void SetAnchor(const Object& object, RectTransform& rect, const std::string& name) {
    const auto found = Anchors.find(name);
    if (found == Anchors.end()) return Fault(object, "there is no anchor " + name);
    rect.AnchorMin = found->second.low;
    rect.AnchorMax = found->second.high;
    rect.Pivot = found->second.pivot;
    rect.AnchoredPosition = {};
    if (rect.AnchorMin.x != rect.AnchorMax.x) rect.SizeDelta.x = 0;
    if (rect.AnchorMin.y != rect.AnchorMax.y) rect.SizeDelta.y = 0;
  }

  // "Image": {...} sets the object's image, which is added when there is none.
  void AddComponents(Object& object, const JsonView& node) {
    for (const auto& [key, value] : node.Members())
      if (const LayoutType* type = ComponentIn(key, value)) ComponentOf(object, *type);
      else if (!IsPlacing(key) && &object != &root_) Fault(object, std::string("there is no component ").append(key));
  }

  void ReadComponents(Object& object, const JsonView& node) {
    for (const auto& [key, value] : node.Members())
      if (const LayoutType* type = ComponentIn(key, value)) ReadFields(ComponentOf(object, *type), *type, value);
  }

  // Screens have fields that are named after their kind: "Image": "Portrait" is one of these.
  static const LayoutType* ComponentIn(std::string_view key, const JsonView& value) {
    return !IsPlacing(key) && value.Kind() == JsonKind::Object ? LayoutType::Of(key) : nullptr;
  }

  static Component& ComponentOf(Object& object, const LayoutType& type) {
    for (const auto& component : object.GetAll<Component>())
      if (component->Type().name == type.name) return *component;
    return object.Attach(*type.component);
  }

  void ReadFields(Component& component, const LayoutType& type, const JsonView& json) {
    for (const auto& [key, value] : json.Members()) ReadField(component, type, key, value);
  }

  // At the top they stand among everything else.
  void ReadOwnFields(Component& component, const LayoutType& type, const JsonView& json) {
    for (const auto& [key, value] : json.Members())
      if (type.Find(key) && !ComponentIn(key, value)) ReadField(component, type, key, value);
  }

  void ReadField(Component& component, const LayoutType& type, std::string_view key, const JsonView& value) {
    try {
      layout::SetField(component, type, key, value);
    } catch (const std::exception& error) {
      Fault(component.Owner(), std::string(type.name).append(".").append(key).append(": ").append(error.what()));
    }
  }

  // At the top, what is neither placing nor a component must be a field of one of the root's components.
  void CheckFields(const JsonView& json) {
    for (const auto& [key, value] : json.Members()) {
      bool known = IsPlacing(key) || ComponentIn(key, value);
      for (const auto& component : root_.GetAll<Component>())
        if (const LayoutType* type = LayoutType::Of(*component)) known = known || type->Find(key);
      if (!known) Fault(root_, std::string("there is no field ").append(key));
    }
  }

  static bool IsPlacing(std::string_view key) {
    for (std::string_view one : {"name", "template", "anchor", "margins", "pivot", "size", "at", "scale", "turn", "active", "tag",
                                 "children", "note", "frame"})
      if (one == key) return true;
    return false;
  }

  Object& root_;
  std::vector<std::string>& faults_;
  std::vector<std::pair<Object*, JsonView>> nodes_;
};

void ApplyLayout(Made& result, const std::string& text) {
  const JsonText json(text);
  if (!json.Root()) return result.faults.push_back(result.pattern->Name() + ": the layout is no JSON");
  if (std::string frame; json.Root()["frame"].Read(frame)) {
    if (const std::string shared = source("frames/" + frame); !shared.empty()) ApplyLayout(result, shared);
    else result.faults.push_back(result.pattern->Name() + ": there is no frame " + frame);
  }
  LayoutReader(*result.pattern, result.faults).Read(json.Root());
}

// Without a layout the widgets stand in a column.
void Stack(Object& root) {
  if (root.ChildCount() == 0 || root.Get<LayoutGroup>()) return;
  VerticalLayoutGroup& column = root.Add<VerticalLayoutGroup>();
  column.Spacing = 24;
  column.Padding = {48, 48, 48, 48};
}

Made Make(std::string_view name) {
  RegisterWidgets();
  Made result;
  const LayoutType* type = LayoutType::Of(name);
  const std::string text = source(name);
  if (!type && text.empty()) return result;
  result.pattern = std::make_unique<Object>(std::string(name));
  result.pattern->UiRect();
  if (type) type->furnish(result.pattern->Attach(*type->component));
  if (text.empty()) Stack(*result.pattern);
  else ApplyLayout(result, text);
  for (const std::string& fault : result.faults) LogError("layout " + fault);
  return result;
}

const Made& MadeFor(std::string_view name) {
  const auto found = made.find(name);
  if (found != made.end()) return found->second;
  Made& place = made[std::string(name)];  // while it is being made there is none of that name, or one that holds itself would never end
  return place = Make(name);
}

}  // namespace

void Templates::SetSource(Source wanted) {
  source = wanted ? std::move(wanted) : &ReadLayout;
  Forget();
}

std::shared_ptr<Sprite> Templates::FindSprite(std::string_view name) { return Sprites()->GetSprite(name); }
std::shared_ptr<const SpriteAtlas> Templates::Sprites() {
  static const std::shared_ptr<const SpriteAtlas> sprites = SpriteAtlas::Load(ContentFile("icons/main.json"));
  return sprites;
}

bool Templates::HasLayout(std::string_view name) { return !source(name).empty(); }

const Object* Templates::Find(std::string_view name) { return MadeFor(name).pattern.get(); }
const std::vector<std::string>& Templates::Faults(std::string_view name) { return MadeFor(name).faults; }
void Templates::Forget() { made.clear(); }

std::vector<std::string> Templates::All() {
  std::vector<std::string> names;
  for (const LayoutType* type : LayoutType::All())
    if (HasLayout(type->name)) names.emplace_back(type->name);
  return names;
}
