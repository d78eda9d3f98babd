#include "wardrobe/garments/Bodice.h"

namespace {

float HemOf(const DressForm& form, std::string_view length) {
  return form.HemHeight(length) - (length == "waist" ? .26f : 0);  // tucked in, if anything is worn over it
}

Garment MakeTop(const DressForm& form, const Order& order) { return MakeUpper(form, order, HemOf(form, order.length)).garment; }

const Makes tops({2, 31}, MakeTop);

}  // namespace
