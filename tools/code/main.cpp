#include <cstdio>

#include "NewFiles.h"
#include "base/Log.h"

static constexpr const char* Usage =
    "write_code screen PROJECT FOLDER/NameView [SendBtn:Button ...]   begins a screen: header, source and layout\n"
    "write_code tags DATABASES FOLDER                                 writes the names that the tables hold now as constants\n";

int main(int count, char** given) {
  const std::vector<std::string> arguments(given + 1, given + count);
  SetLogVolume(LogVolume::Warnings);
  try {
    if (arguments.size() >= 3 && arguments[0] == "screen")
      WriteScreen(arguments[1], arguments[2], {arguments.begin() + 3, arguments.end()});
    else if (arguments.size() == 3 && arguments[0] == "tags") WriteTags(arguments[1], arguments[2]);
    else return std::fputs(Usage, stderr), 2;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
