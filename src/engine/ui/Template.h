#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Object;
class SpriteAtlas;
struct Sprite;

// The patterns that screens, list rows and composite widgets are copied from. A template is made from the fields of its
// class: one child of the right kind for every field, in a plain column that can be used as it is. Its layout file then
// places, sizes and colours them, sets fields that are plain values, wires events and adds decoration:
//
//   { "PanelTweenEffect": "Pop", "TweenTarget": "Panel",
//     "children": [ { "name": "Panel", "anchor": "center", "size": [900, 700], "Image": {"Style": "card"},
//                     "children": [ { "name": "Title", "anchor": "top", "at": [0, -60], "size": [800, 110],
//                                     "Text": {"Value": "Hello"} } ] } ] }
//
// A child that has the name of a field is that field's widget, wherever it stands in the file. Lengths are numbers, or named as
// in the theme. What many screens share stands in a frame, layouts/frames/popup.json: a layout that says "frame": "popup"
// begins with all that, and goes on with the frame's children by their names.
class Templates {
 public:
  // The layout's text for a template's name, or none: from content/layouts, unless a test gives its own (and none afterwards).
  using Source = std::function<std::string(std::string_view name)>;
  static void SetSource(Source source);
  static std::shared_ptr<const SpriteAtlas> Sprites();  // that layouts name
  static std::shared_ptr<Sprite> FindSprite(std::string_view name);

  // Made at the first question. None when no class and no layout has that name.
  static const Object* Find(std::string_view name);
  // What is wrong with its layout: unknown fields, wrong kinds, wires to nowhere. They are logged too.
  static const std::vector<std::string>& Faults(std::string_view name);
  static bool HasLayout(std::string_view name);
  static std::vector<std::string> All();  // the names of all registered classes that have a layout
  static void Forget();
};
