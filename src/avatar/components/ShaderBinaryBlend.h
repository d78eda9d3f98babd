#pragma once

// How large and how fine the pictures are that are put together from layers. They always have 8 bits for each colour,
// whatever is asked for: with fewer, skin shows bands.
struct ShaderBinaryBlend {
  enum class Quality { R64, R128, R256, R512, R1024, R2048, R4096 };
  enum class Colorbits { ARGB, RGB565, Default };
};
