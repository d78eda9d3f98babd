#include "formats/imaging/TextureEncoder.h"

#include "base/Log.h"
#include "base/NameOf.h"
#include "engine/data/Texture.h"
#include "formats/imaging/ETC1Encoder.h"
#include "formats/imaging/PVRTCEncoder.h"

std::shared_ptr<Texture> TextureEncoder::Compress(const std::shared_ptr<Texture>& source, CompFormat target) {
  if (!source) {
    LogInfo("Trying to compress a null texture?!?");
    return nullptr;
  }
  if (source->Format() != TextureFormat::RGB24 && source->Format() != TextureFormat::RGBA32) {
    LogInfo("Unable to compress Source texture format:" + std::string(NameOf(source->Format())));
    return nullptr;
  }
  if (target != Default && target != ETC1 && target != PVRTC) return nullptr;
  if (target == Default && source->Name.empty()) LogInfo("Name is null or empty!!");
  const auto result = target == PVRTC ? PVRTCEncoder::Encode(*source) : ETC1Encoder::Encode(*source);
  if (!result) return nullptr;
  result->Name = source->Name + (target == PVRTC ? "_PVRTC_RT" : "_ETC1_RT");
  return result;
}
