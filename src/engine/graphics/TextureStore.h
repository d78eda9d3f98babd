#pragma once
#include <memory>
#include <unordered_map>

#include "engine/data/Picture.h"

class Texture;

// The driver's copies of textures. A copy follows its texture's changes and goes when the texture does.
class TextureStore {
 public:
  // Colours multiplied by their alpha mix without dark or light rims; plain ones are there for what has no holes.
  explicit TextureStore(bool multipliesColors = true);
  ~TextureStore();
  TextureStore(const TextureStore&) = delete;

  // Makes it the picture that the shader reads; uploads it when it is new or has changed.
  void Bind(const std::shared_ptr<Texture>& texture, bool repeats = false);
  void ReleaseUnused();  // once a frame
  std::size_t Count() const { return copies_.size(); }

 private:
  struct Copy {
    std::weak_ptr<Texture> texture;
    int version = -1, width = 0, height = 0;
    unsigned id = 0;
  };
  static void MakeRoom(const Texture& texture, Copy& copy);
  void Upload(const Texture& texture, Copy& copy) const;
  bool IsReady(const Texture& texture) const;  // its own bytes can be sent as they are
  Bytes PixelsOf(const Texture& texture) const;

  bool multipliesColors_, drawsOnCpu_;
  std::unordered_map<const Texture*, Copy> copies_;
};
