#include "shop/IAPObject.h"

#include <charconv>

#include "base/Format.h"

float IAPObject::PriceIn(std::string_view sku) {
  std::size_t begin = sku.find_first_of("0123456789");
  if (begin == std::string_view::npos) return 0;
  if (begin > 0 && sku[begin - 1] == '.') --begin;
  float price = 0;
  std::from_chars(sku.data() + begin, sku.data() + sku.size(), price, std::chars_format::fixed);
  return price;
}

std::vector<std::string> IAPObject::Receipts() const {
  std::vector<std::string> all = OlderReceipts;
  if (!Receipt.empty()) all.push_back(Receipt);
  return all;
}

std::string IAPObject::IdString() const { return Format("{0}_{1}", IAPType, Id); }
