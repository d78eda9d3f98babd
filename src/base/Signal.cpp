#include "base/Signal.h"

#include <algorithm>

void Listeners::Add(std::shared_ptr<Slot> slot) {
  if (!slots_) slots_ = std::make_shared<Slots>();
  if (slots_.use_count() > 1) slots_ = std::make_shared<Slots>(*slots_);  // an Emit in progress keeps the old list
  if (slots_->size() == slots_->capacity()) std::erase_if(*slots_, [](const auto& old) { return !old->IsOn(); });
  slots_->push_back(std::move(slot));
}

void Listeners::Disconnect(const Mortal* owner) {
  if (!slots_) return;
  for (const auto& slot : *slots_)
    if (slot->owned && slot->owner.Get() == owner) slot->live = false;
}

void Listeners::DisconnectMethod(const Mortal* owner, const void* method) {
  if (!slots_) return;
  for (const auto& slot : *slots_)
    if (slot->method == method && slot->owner.Get() == owner) slot->live = false;
}

void Listeners::DisconnectAll() {
  if (!slots_) return;
  for (const auto& slot : *slots_) slot->live = false;
}

std::size_t Listeners::Count() const {
  return slots_ ? std::size_t(std::ranges::count_if(*slots_, [](const auto& slot) { return slot->IsOn(); })) : 0;
}
