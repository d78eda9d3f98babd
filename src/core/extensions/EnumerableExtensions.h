/*
 * Builds sequences at once into a vector, as Generate, Combine and Distinct do, or lazily as a
 * view, as Do, DoWhile and TakeUntil do. MaybeMonad chains steps on one object that may be
 * missing: Return, If and its own Do test it before they dereference it, and the others go through
 * them.
 */
#pragma once
#include <algorithm>
#include <functional>
#include <ranges>
#include <set>
#include <type_traits>
#include <vector>

#include "core/extensions/ArrayExtensions.h"

namespace EnumerableExtensions {

// What the generator gives until it gives none. Without such an end, take what is needed in a loop of its own.
template <class Generator>
auto Generate(Generator generator) {
  std::vector<std::remove_cvref_t<decltype(*generator())>> items;
  while (auto item = generator()) items.push_back(*item);
  return items;
}
template <class T>
std::vector<T> Single(T value, int count = 1) { return ArrayExtensions::CreateRepeat(value, count); }

// Runs the action on each item as the result is walked.
template <class Source, class Action>
auto Do(Source&& source, Action action) {
  // Calling Do runs nothing yet, and walking the view twice runs the action twice.
  return std::views::transform(std::forward<Source>(source), [action](auto&& item) -> decltype(auto) { return action(item), item; });
}
template <class Source, class Action, class Condition>
auto DoWhile(Source&& source, Action action, Condition again) {
  // The action runs at least once per item; again is asked after each run and doesn't see the
  // item.
  return Do(std::forward<Source>(source), [=](auto& item) { do action(item); while (again()); });
}

template <class A, class B, class Function>
auto Combine(const std::vector<A>& in1, const std::vector<B>& in2, Function function) {
  std::vector<std::invoke_result_t<Function, A, B>> results;
  // Stops at the end of the shorter one: 3 items with 2 give 2 results.
  std::ranges::transform(in1, in2, std::back_inserter(results), function);
  return results;
}
template <class T>
std::vector<T> Shuffle(std::vector<T> source) { return ArrayExtensions::Shuffle(std::move(source)); }
template <class T, class KeySelector>
std::vector<T> Distinct(const std::vector<T>& source, KeySelector keySelector) {
  std::set<std::remove_cvref_t<std::invoke_result_t<KeySelector, T>>> seen;
  std::vector<T> items;
  // insert says false for a key already seen, so the first item of each key stays, in the source's
  // order.
  std::ranges::copy_if(source, std::back_inserter(items), [&](const T& item) { return seen.insert(keySelector(item)).second; });
  return items;
}
template <class Source, class Condition>
auto TakeUntil(Source&& source, Condition end) { return std::views::take_while(std::forward<Source>(source), std::not_fn(end)); }

}  // namespace EnumerableExtensions

// Steps on an object that may be missing: a pointer, a Ref or an optional.
namespace MaybeMonad {

template <class Maybe, class Evaluator, class Result>
auto Return(const Maybe& o, Evaluator evaluator, Result failureValue) { return o ? evaluator(*o) : failureValue; }
// A missing object gives the default of the result's type, such as 0 for an int, which can't be
// told from a real 0.
template <class Maybe, class Evaluator>
auto With(const Maybe& o, Evaluator evaluator) { return Return(o, evaluator, decltype(evaluator(*o)){}); }
template <class Maybe, class Evaluator>
auto IfNotNull(const Maybe& o, Evaluator getValue) { return With(o, getValue); }
template <class Maybe, class Predicate>
Maybe If(const Maybe& o, Predicate evaluator) { return o && evaluator(*o) ? o : Maybe{}; }
// A missing object stays missing, as If looks at o before it asks the turned predicate.
template <class Maybe, class Predicate>
Maybe Unless(const Maybe& o, Predicate evaluator) { return If(o, std::not_fn(evaluator)); }
template <class Maybe, class Action>
Maybe Do(const Maybe& o, Action action) {
  if (o) action(*o);
  return o;
}

}  // namespace MaybeMonad
