#pragma once

class Texture;

namespace Tovani::Imaging {

class TextureDecoder;

namespace Texture2DExtensionMethods {

// Fills a texture that already has the level's size and format. When that fails, the failure is logged and the texture is clear.
bool LoadImageRaw(Texture& texture, const TextureDecoder& decoder, int index, int mipLevel);

}  // namespace Texture2DExtensionMethods
}  // namespace Tovani::Imaging
