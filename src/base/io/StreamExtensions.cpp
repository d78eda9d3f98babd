#include "base/io/StreamExtensions.h"

#include <array>

#include "base/io/Stream.h"

void Tovani::IO::StreamExtensions::CopyTo(Stream& source, Stream& destination) {
  if (!source.CanRead()) throw NotImplemented("NotSupportedException source");
  if (!destination.CanWrite()) throw NotImplemented("NotSupportedException destination");
  std::array<std::uint8_t, 32768> piece;
  while (const std::size_t count = source.Read(piece)) destination.Write({piece.data(), count});
}
