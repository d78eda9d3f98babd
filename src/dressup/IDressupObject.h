#pragma once
#include <memory>

namespace Tovani::KIV::DB { class Item; }

// Something that the dress-up screen can put on.
class IDressupObject {
 public:
  virtual ~IDressupObject() = default;
  virtual std::shared_ptr<Tovani::KIV::DB::Item> Item() const = 0;  // none for a pose or an expression
};
