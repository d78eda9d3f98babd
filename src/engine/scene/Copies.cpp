#include "engine/scene/Copies.h"

void Copies::Add(const Mortal& original, Mortal& copy) { copies_[&original] = &copy; }

Mortal* Copies::CopyOf(const Mortal* original) const {
  const auto found = copies_.find(original);
  return found == copies_.end() ? nullptr : found->second;
}
