#include "formats/ozu/CoveredPoints.h"

#include "base/Base64.h"

namespace Tovani::Ozu {

CoveredPoints ReadCoveredPoints(std::string_view base64) {
  CoveredPoints covered;
  const auto bytes = FromBase64(base64);
  if (!bytes || bytes->size() * 8 < covered.size()) return covered;
  for (std::size_t point = 1; point < covered.size(); ++point) covered[point] = (*bytes)[point / 8] >> (point % 8) & 1;
  return covered;
}

}  // namespace Tovani::Ozu
