#include "formats/imaging/Texture2DExtensionMethods.h"

#include "base/Log.h"
#include "engine/data/Texture.h"
#include "formats/imaging/TextureDecoder.h"

namespace Tovani::Imaging {

bool Texture2DExtensionMethods::LoadImageRaw(Texture& texture, const TextureDecoder& decoder, int index, int mipLevel) {
  if (texture.Name.empty()) texture.Name = "LoadImageRaw";
  bool isLoaded = false;
  Safely("the texture " + texture.Name + " can't be loaded", [&] {
    isLoaded = texture.LoadRaw(decoder.GetTextureData(index, mipLevel));
    if (!isLoaded) throw std::runtime_error("there is less data than its size and format need");
  });
  if (!isLoaded) texture.SetPicture(Picture(texture.Width(), texture.Height()));
  return isLoaded;
}

}  // namespace Tovani::Imaging
