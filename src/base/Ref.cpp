#include "base/Ref.h"

#include <string>

void Gone::Throw(const std::type_info& type) { throw Gone(std::string("used after it was destroyed: ") + type.name()); }

Mortal::~Mortal() {
  EndLife();
  Drop(life_);
}
