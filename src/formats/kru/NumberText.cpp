#include "formats/kru/NumberText.h"

#include "base/Format.h"
#include "base/Parse.h"

namespace Tovani::Kru {

std::string FloatToString(float value) {
  // By way of the shortest digits: 100.1 as a float lies nearer to 100.0999985.
  std::string text = WithDecimals(ParseDouble(ToText(value)).value_or(value), 7);
  if (text.find('.') != std::string::npos) text.erase(text.find_last_not_of('0') + 1);
  if (text.ends_with('.')) text.pop_back();
  return text == "-0" ? "0" : text;
}

}  // namespace Tovani::Kru
