#pragma once
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/data/Texture.h"

// Many small pictures in one texture, found by their names.
class SpriteAtlas {
 public:
  // Reads the list of names and rectangles, and the picture beside it. Throws std::runtime_error when either is damaged.
  static std::shared_ptr<SpriteAtlas> Load(const std::filesystem::path& list);

  // None when there is no sprite of that name. Each call hands out a sprite of its own, so that whoever
  // throws it away leaves the others' in place.
  std::shared_ptr<Sprite> GetSprite(std::string_view name) const;
  std::vector<std::string> Names() const;  // sorted

  void Add(Sprite sprite);

 private:
  std::unordered_map<std::string, Sprite> sprites_;
};
