#include <cstdio>

#include "base/Json.h"
#include "base/io/WholeFile.h"
#include "shell/ServiceManager.h"
#include "tools/rivals/Casting.h"

int main(int count, char** arguments) {
  if (count != 4) return std::fputs("dress_rivals CONTENT DATABASES FILE\n", stderr), 2;
  SetLogVolume(LogVolume::Warnings);
  try {
    const Catalogue catalogue(arguments[1], arguments[2]);
    Service<AppDataService>() = catalogue.Game;
    WriteWholeFile(arguments[3], ToJson(Casting(catalogue).Opponents()));
    return 0;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
