// Lets the fuzzing engine try inputs of its own.
#include "fuzz/Fuzz.h"

#include "base/Log.h"

extern "C" int LLVMFuzzerInitialize(int*, char***) {
  SetLogVolume(LogVolume::Nothing);
  return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  try {
    Fuzz({data, size});
  } catch (const std::exception&) {
  }
  return 0;
}
