#pragma once

class Stream;

namespace Tovani::IO::StreamExtensions {

// Copies what is left of the source. Throws NotImplemented when one can't be read or the other can't be written.
void CopyTo(Stream& source, Stream& destination);

}  // namespace Tovani::IO::StreamExtensions
