#pragma once
#include "base/Bytes.h"

struct Picture;

namespace Tovani::Imaging {

// A PVR file that PvrDecoder reads, compressed to ETC2; opaque pictures take half the room. Textures that are seen from afar
// want their smaller levels too.
Bytes WritePvr(const Picture& picture, bool withLevels = false);

}  // namespace Tovani::Imaging
