#include <cstdio>

#include "Rules.h"
#include "base/Log.h"

int main(int count, char** arguments) {
  if (count != 3) return std::fputs("check_catalogue CONTENT DATABASES\n", stderr), 2;
  SetLogVolume(LogVolume::Warnings);
  try {
    const auto broken = CheckCatalogue(arguments[1], arguments[2]);
    for (const auto& line : broken) std::fprintf(stderr, "%s\n", line.c_str());
    return broken.empty() ? 0 : 1;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
