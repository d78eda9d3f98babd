#pragma once
#include <array>
#include <span>

#include "base/Bytes.h"

struct Color;

// Turns a pair of ETC1 pictures, the second holding the alpha as shades of grey, into one ETC2 picture and back. Colours are
// copied as they are: every ETC1 block is an ETC2 block too.
class ETCTranscoder {
 public:
  using Block = std::array<std::uint8_t, 8>;
  struct Pair {
    Bytes etc1_rgb, etc1_alpha;
  };

  static Bytes TranscodeCombine(std::span<const std::uint8_t> etc1_rgb, std::span<const std::uint8_t> etc1_alpha);
  // Splitting, and what else makes ETC1 blocks, throws std::runtime_error where ETC1Encoder does.
  static Pair TranscodeSplit(std::span<const std::uint8_t> etc2_rgba);

  // Single alpha blocks, converted where they lie.
  static void ETCTranscodeBlockETC1_R11EAC_Inline(Bytes& array, std::size_t blockOffset);
  static void ETCTranscodeBlockR11EAC_Etc1_Inline(Bytes& array, std::size_t blockOffset);
  // Row by row. Nearly clear and nearly opaque blocks become wholly so.
  static void EncodeA8_R11_Inline(const std::array<std::uint8_t, 16>& alpha8, Bytes& array, std::size_t blockOffset);

  static Block CreateETC1SolidBlock(const Color& blockcol);
  static Block TransparentETC1();
  static Block OpaqueETC1();
};
