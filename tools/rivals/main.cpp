// dress_rivals CONTENT DATABASES FILE writes the opponents of the players' battles.
// dress_rivals CONTENT DATABASES prints the looks that contests still need, as rows of their table.

#include <cstdio>

#include "base/Json.h"
#include "base/io/WholeFile.h"
#include "shell/ServiceManager.h"
#include "tools/rivals/Casting.h"
#include "tools/rivals/GuestCasting.h"

int main(int count, char** arguments) {
  if (count != 3 && count != 4) return std::fputs("dress_rivals CONTENT DATABASES [FILE]\n", stderr), 2;
  SetLogVolume(LogVolume::Warnings);
  try {
    const Catalogue catalogue(arguments[1], arguments[2]);
    Service<AppDataService>() = catalogue.Game;
    if (count == 4) WriteWholeFile(arguments[3], ToJson(Casting(catalogue).Opponents()));
    else std::fputs(MissingLooks(catalogue, arguments[2]).c_str(), stdout);
    return 0;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
