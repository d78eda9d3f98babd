#include "base/RandomId.h"

#include <random>

std::string RandomId() {
  std::random_device chance;
  std::string id;
  while (id.size() < 32) id += "0123456789abcdef"[chance() % 16];
  return id;
}
