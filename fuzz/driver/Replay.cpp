// Tries saved inputs: every file in the folders that it is given. The last name it prints is the input that broke the reader.
#include <cstdio>

#include "base/Log.h"
#include "base/io/FileStream.h"
#include "fuzz/Fuzz.h"

int main(int count, char** folders) {
  SetLogVolume(LogVolume::Nothing);
  int inputs = 0;
  for (const char* folder : std::span(folders, std::size_t(count)).subspan(1))
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
      std::fprintf(stderr, "%s\n", entry.path().c_str());
      FileStream file(entry.path());
      ++inputs;
      try {
        Fuzz(ReadUpTo(file));
      } catch (const std::exception&) {
      }
    }
  return inputs > 0 ? 0 : 1;  // a reader without saved inputs would pass untested
}
