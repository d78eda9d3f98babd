#pragma once
#include "engine/ui/RawImage.h"

// Two pictures, each as it is, packed for phones, and unpacked again: to see what the packing costs.
class PvrtcTest : public Component {
 public:
  Ref<RawImage> globeTexture, alphaTexture, pvrtcGlobeTexture, pvrtcAlphaTexture, decompressedGlobeTexture, decompressedAlphaTexture;
  struct Fields : FieldList<&PvrtcTest::globeTexture, &PvrtcTest::alphaTexture, &PvrtcTest::pvrtcGlobeTexture,
                            &PvrtcTest::pvrtcAlphaTexture, &PvrtcTest::decompressedGlobeTexture,
                            &PvrtcTest::decompressedAlphaTexture> {};

  // Both square, with sides that are powers of two. The second one may be clear in parts.
  void Show(const std::shared_ptr<Texture>& globe, const std::shared_ptr<Texture>& alpha);
};
