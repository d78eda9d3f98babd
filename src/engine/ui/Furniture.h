#pragma once
#include <string_view>

class Image;
class Object;
class RectTransform;
class Text;

// The parts that bare widgets are given when a template is made. What is there already stays.
namespace furniture {

void Background(Object& widget, std::string_view style);                                       // when nothing can be seen yet
Text& Label(Object& parent, std::string_view name, std::string_view style);                    // over the whole parent
Image& Box(Object& parent, std::string_view name, std::string_view style);                     // over the whole parent
RectTransform& Area(Object& parent, std::string_view name);                                    // the same, unseen

}  // namespace furniture
