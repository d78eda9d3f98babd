/*
 * Leaves the packing to PvrtcCompress; Encode also wraps the result in a texture with the source's
 * sides, or returns null when LoadRaw refuses the data.
 */
#include "formats/imaging/PVRTCEncoder.h"

#include "engine/data/Texture.h"
#include "formats/imaging/PvrtcCompress.h"

Bytes PVRTCEncoder::EncodeToPVRTC(std::span<const std::uint8_t> rgba, int width, int height) {
  return PvrtcCompress::EncodeRgba4Bpp(rgba, width, height);
}

std::shared_ptr<Texture> PVRTCEncoder::Encode(const Texture& src) {
  auto texture = Texture::Create(src.Width(), src.Height(), TextureFormat::PVRTC_RGB4);
  if (!texture->LoadRaw(PvrtcCompress::EncodeRgb4Bpp(src))) return nullptr;
  texture->Name = "PVRTCEncoder Default";
  return texture;
}
