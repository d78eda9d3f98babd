#include "Gallery.h"

const std::map<std::string_view, std::function<void(Object&)>>& Samples() {
  static const std::map<std::string_view, std::function<void(Object&)>> samples = {};
  return samples;
}
