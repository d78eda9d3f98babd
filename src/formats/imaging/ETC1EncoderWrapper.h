#pragma once
#include <stdexcept>

// The gate to ETC1 compression, which exists for 32-bit systems only: phones of 64 bits take the newer textures as they are.
struct ETC1EncoderWrapper {
  static inline bool IsSupported = sizeof(void*) == 4;

  static void InitLibrary() {
    if (!IsSupported) throw std::runtime_error("Compression not supported for 64bit");
  }
};
