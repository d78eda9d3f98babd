#include "engine/scene/Object.h"

#include <algorithm>

#include "base/Log.h"
#include "base/Require.h"
#include "engine/loop/Engine.h"
#include "engine/scene/Graveyard.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/WidgetParts.h"

Object::~Object() = default;

int Object::NextId() {
  static int last = 0;
  return ++last;
}

void Object::SetLayerOfTree(int layer) {
  layer_ = layer;
  for (const auto& child : children_) child->SetLayerOfTree(layer);
}

Component& Object::Attach(const ComponentType& type) {
  if (type.isWidget) UiRect();
  Component& added = *components_.emplace_back(type.make());
  added.owner_ = this;
  added.type_ = &type;
  if (auto* rect = dynamic_cast<RectTransform*>(&added)) rect_ = rect;
  if (rect_) rect_->parts_.reset();
  if (active_) {
    Engine::Instance().Steps().Create(added);
    Engine::Instance().Steps().Switch(added);
  }
  return added;
}

void Object::Remove(Component& component) {
  Require(&component != rect_, "a widget keeps its rectangle");
  const auto at = std::find_if(components_.begin(), components_.end(), [&](const auto& one) { return one.get() == &component; });
  if (at == components_.end()) return;
  std::unique_ptr<Component> removed = std::move(*at);
  components_.erase(at);
  if (rect_) rect_->parts_.reset();
  removed->EndLife();
  if (live_) Engine::Instance().Steps().Destroy(*removed);
  Graveyard::Take(std::move(removed));
}

RectTransform& Object::UiRect() { return rect_ ? *rect_ : Add<RectTransform>(); }

// Activity

void Object::SetActive(bool active) {
  if (std::exchange(activeSelf_, active) != active && live_) RefreshActive();
}

void Object::RefreshActive() {
  std::vector<Component*> on, off;
  SpreadActive(on, off);
  if (on.empty() && off.empty()) return;  // templates change without an engine
  Engine& engine = Engine::Instance();
  for (Component* one : off) {
    engine.Routines().StopAll(one);
    engine.Steps().Switch(*one);
  }
  for (Component* one : on)
    if (one->IsAlive() && one->owner_->active_) engine.Steps().Create(*one);
  for (Component* one : on) engine.Steps().Switch(*one);
}

void Object::SpreadActive(std::vector<Component*>& on, std::vector<Component*>& off) {
  const bool active = live_ && activeSelf_ && (!parent_ || parent_->active_);
  if (active == active_) return;
  active_ = active;
  for (const auto& component : components_) (active ? on : off).push_back(component.get());
  for (const auto& child : children_) child->SpreadActive(on, off);
}

void Object::BecomeLive(bool live) {
  live_ = live;
  for (const auto& child : children_) child->BecomeLive(live);
}

// The tree

Object* Object::Parent() const { return parent_ && parent_->parent_ == nullptr && parent_->live_ ? nullptr : parent_; }

Object& Object::AddChild(std::string name) {
  auto child = std::make_unique<Object>(std::move(name));
  Object& added = *child;
  added.layer_ = layer_;
  Adopt(std::move(child));
  return added;
}

void Object::Adopt(std::unique_ptr<Object> child) {
  Object& added = *child;
  added.parent_ = this;
  children_.push_back(std::move(child));
  if (!IsAlive()) return added.Die();  // its memory goes with this one's
  if (added.live_ != live_) added.BecomeLive(live_);
  added.RefreshActive();
}

std::unique_ptr<Object> Object::Release(Object& child) {
  const auto at = std::find_if(children_.begin(), children_.end(), [&](const auto& one) { return one.get() == &child; });
  if (at == children_.end()) return nullptr;
  std::unique_ptr<Object> released = std::move(*at);
  children_.erase(at);
  return released;
}

void Object::SetParent(Object* parent, Placing placing) {
  Require(parent_, "a template's top has no parent to leave");
  if (!IsAlive()) return;
  Object& target = parent ? *parent : Engine::Instance().Scene();
  Require(!target.IsBelow(*this), "an object can't hang below itself");
  const Vec3 position = Position();
  const Quaternion rotation = Rotation();
  target.Adopt(parent_->Release(*this));
  if (placing == Placing::KeepLocal) return;
  SetPosition(position);
  SetRotation(rotation);
}

int Object::SiblingIndex() const {
  if (!parent_) return 0;
  const auto& siblings = parent_->children_;
  return int(std::find_if(siblings.begin(), siblings.end(), [&](const auto& one) { return one.get() == this; }) - siblings.begin());
}

void Object::SetSiblingIndex(int index) {
  if (!parent_ || !IsAlive()) return;
  auto& siblings = parent_->children_;
  const auto from = siblings.begin() + SiblingIndex();
  const auto to = siblings.begin() + std::clamp(index, 0, int(siblings.size()) - 1);
  if (from < to) std::rotate(from, from + 1, to + 1);
  else std::rotate(to, from, from + 1);
}

Object* Object::FindChild(std::string_view name) const {
  for (const auto& child : children_) {
    if (child->name_ == name) return child.get();
    if (Object* found = child->FindChild(name)) return found;
  }
  return nullptr;
}

bool Object::IsBelow(const Object& other) const {
  for (const Object* at = this; at; at = at->parent_)
    if (at == &other) return true;
  return false;
}

// Copies

std::unique_ptr<Object> Object::Copy() const {
  auto copy = std::make_unique<Object>(name_);
  Copies copies;
  CopyTree(*copy, copies);
  CopyFields(copies, *copy);
  return copy;
}

Object& Object::CopyTo(Object& parent) const {
  auto copy = Copy();
  Object& made = *copy;
  made.position_ = {};
  made.rotation_ = {};
  parent.Adopt(std::move(copy));
  return made;
}

void Object::CopyTree(Object& to, Copies& copies) const {
  to.tag_ = tag_;
  to.layer_ = layer_;
  to.activeSelf_ = activeSelf_;
  to.position_ = position_;
  to.rotation_ = rotation_;
  to.scale_ = scale_;
  copies.Add(*this, to);
  for (const auto& component : components_) {
    Component& copy = component.get() == rect_ ? to.UiRect() : to.Attach(*component->type_);
    copy.enabled_ = component->enabled_;
    copies.Add(*component, copy);
  }
  for (const auto& child : children_) {
    auto& copy = *to.children_.emplace_back(std::make_unique<Object>(child->name_));
    copy.parent_ = &to;
    child->CopyTree(copy, copies);
  }
}

void Object::CopyFields(const Copies& copies, const Object& to) const {
  for (std::size_t i = 0; i < components_.size(); ++i)
    components_[i]->type_->copyFields(*components_[i], *to.components_[i], copies);
  for (std::size_t i = 0; i < children_.size(); ++i) children_[i]->CopyFields(copies, *to.children_[i]);
}

// Destruction

void Object::Destroy() {
  if (!IsAlive()) return;
  Object* parent = parent_;
  Die();
  if (!parent) return;
  if (auto released = parent->Release(*this)) Graveyard::Take(std::move(released));
}

void Object::DestroyLater() { Engine::Instance().DestroyLater(*this); }

void Object::Die() {
  if (!IsAlive()) return;
  EndLife();
  for (std::size_t i = 0; i < components_.size(); ++i) {
    components_[i]->EndLife();
    if (live_) Engine::Instance().Steps().Destroy(*components_[i]);
  }
  for (std::size_t i = 0; i < children_.size(); ++i) children_[i]->Die();
  live_ = active_ = false;  // no step runs for what is still added to it
}

// Its place

Vec3 Object::LocalPosition() const { return rect_ ? Vec3(rect_->LocalPosition()) + Vec3(0, 0, position_.z) : position_; }

void Object::SetLocalPosition(Vec3 position) {
  position_ = position;
  if (rect_) rect_->SetLocalPosition(position.Flat());
}

void Object::ResetPlace() {
  SetLocalPosition({});
  rotation_ = {};
  scale_ = {1, 1, 1};
}

Matrix4 Object::LocalToWorld() const { return parent_ ? parent_->LocalToWorld() * LocalMatrix() : LocalMatrix(); }
void Object::SetPosition(Vec3 position) { SetLocalPosition(parent_ ? parent_->WorldToLocal().Point(position) : position); }
Quaternion Object::Rotation() const { return parent_ ? parent_->Rotation() * rotation_ : rotation_; }
void Object::SetRotation(const Quaternion& rotation) { rotation_ = parent_ ? parent_->Rotation().Inverse() * rotation : rotation; }
