#pragma once
#include <optional>

#include "base/Bytes.h"

namespace Tovani::IO::Compression {

// An archive's list of files stands at its end. This writes a new one for an archive that was cut short, from the header
// that stands before each file. None when no file is whole.
std::optional<Bytes> MendedZip(Bytes archive);

}  // namespace Tovani::IO::Compression
