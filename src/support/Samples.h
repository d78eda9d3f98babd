#pragma once
#include <functional>
#include <map>
#include <string_view>

class Object;

// What a screen or a widget is given to show in the gallery, since no game runs around it.
const std::map<std::string_view, std::function<void(Object&)>>& Samples();
