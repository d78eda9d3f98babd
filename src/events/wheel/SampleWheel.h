#pragma once
#include <cstddef>

void PutSampleWheel(std::size_t panels = 8);  // a free parasol and a spin for it, for the gallery
