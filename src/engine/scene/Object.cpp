#include "engine/scene/Object.h"

Component& Object::Attach(const ComponentType& type) {
  Component& added = *components_.emplace_back(type.make());
  added.owner_ = this;
  added.type_ = &type;
  if (awake_) Safely("a creation step", [&] { added.OnCreated(); });
  return added;
}

void Object::Wake() {
  if (std::exchange(awake_, true)) return;
  for (std::size_t i = 0; i < components_.size(); ++i)
    Safely("a creation step", [&] { components_[i]->OnCreated(); });
  for (std::size_t i = 0; i < children_.size(); ++i) children_[i]->Wake();
}

Object& Object::CopyTo(Object& parent) const {
  Object& copy = *parent.children_.emplace_back(std::make_unique<Object>(name_, &parent));
  Copies copies;
  CopyTree(copy, copies);
  CopyFields(copies, copy);
  if (parent.awake_) copy.Wake();
  return copy;
}

void Object::CopyTree(Object& to, Copies& copies) const {
  copies.Add(*this, to);
  for (const auto& component : components_) copies.Add(*component, to.Attach(*component->type_));
  for (const auto& child : children_)
    child->CopyTree(*to.children_.emplace_back(std::make_unique<Object>(child->name_, &to)), copies);
}

void Object::CopyFields(const Copies& copies, const Object& to) const {
  for (std::size_t i = 0; i < components_.size(); ++i)
    components_[i]->type_->copyFields(*components_[i], *to.components_[i], copies);
  for (std::size_t i = 0; i < children_.size(); ++i) children_[i]->CopyFields(copies, *to.children_[i]);
}

void Object::Destroy() {
  if (!IsAlive()) return;
  Die();
  if (parent_) parent_->Release(*this);
}

void Object::Die() {
  if (!IsAlive()) return;
  EndLife();
  for (std::size_t i = 0; i < components_.size(); ++i) {
    components_[i]->EndLife();
    if (awake_) Safely("a destruction hook", [&] { components_[i]->OnDestroyed(); });
  }
  for (std::size_t i = 0; i < children_.size(); ++i) children_[i]->Die();
}

void Object::Release(Object& child) {
  const auto at = std::find_if(children_.begin(), children_.end(), [&](const auto& one) { return one.get() == &child; });
  if (at == children_.end()) return;
  Graveyard::Take(std::move(*at));
  children_.erase(at);
}
