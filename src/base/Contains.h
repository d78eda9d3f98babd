#pragma once
#include <algorithm>
#include <initializer_list>
#include <type_traits>

// Whether a list has an item. The list may stand there in braces.
template <class List, class T>
bool Contains(const List& list, const T& item) { return std::ranges::find(list, item) != std::ranges::end(list); }
template <class T>
bool Contains(std::initializer_list<std::type_identity_t<T>> list, const T& item) { return std::ranges::find(list, item) != list.end(); }
