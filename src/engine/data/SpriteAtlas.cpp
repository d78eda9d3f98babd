#include "engine/data/SpriteAtlas.h"

#include <algorithm>
#include <stdexcept>

#include "base/Json.h"
#include "base/io/WholeFile.h"

namespace {

std::shared_ptr<Texture> ReadPicture(const std::filesystem::path& file) {
  const std::string data = ReadWholeFile(file).value_or("");
  auto picture = DecodePicture({reinterpret_cast<const std::uint8_t*>(data.data()), data.size()});
  if (!picture) throw std::runtime_error("no picture can be read from " + file.string());
  auto texture = Texture::Of(std::move(*picture), file.stem().string());
  texture->Wrap = TextureWrap::Clamp;
  return texture;
}

// x, y, width, height, pixels for each 100 units; stretched sprites also have the left, bottom, right and top border.
Sprite SpriteFrom(std::string_view name, const std::vector<float>& numbers, const std::shared_ptr<Texture>& texture) {
  if (numbers.size() != 5 && numbers.size() != 9) throw std::runtime_error("the sprite " + std::string(name) + " has no rectangle");
  const float* n = numbers.data();
  Sprite sprite{std::string(name), texture, {n[0], n[1], n[2], n[3]}, {}, n[4]};
  if (numbers.size() == 9) sprite.Border = {n[5], n[6], n[7], n[8]};
  return sprite;
}

}  // namespace

std::shared_ptr<SpriteAtlas> SpriteAtlas::Load(const std::filesystem::path& list) {
  const JsonText json(ReadWholeFile(list).value_or(""));
  std::string picture;
  if (!json.Root()["picture"].Read(picture)) throw std::runtime_error("no list of sprites can be read from " + list.string());
  const auto texture = ReadPicture(list.parent_path() / picture);
  auto atlas = std::make_shared<SpriteAtlas>();
  for (const auto& [name, place] : json.Root()["sprites"].Members()) {
    std::vector<float> numbers;
    place.Read(numbers);
    atlas->Add(SpriteFrom(name, numbers, texture));
  }
  return atlas;
}

std::shared_ptr<Sprite> SpriteAtlas::GetSprite(std::string_view name) const {
  const auto known = sprites_.find(std::string(name));
  return known == sprites_.end() ? nullptr : std::make_shared<Sprite>(known->second);
}

std::vector<std::string> SpriteAtlas::Names() const {
  std::vector<std::string> names;
  for (const auto& [name, sprite] : sprites_) names.push_back(name);
  std::ranges::sort(names);
  return names;
}

void SpriteAtlas::Add(Sprite sprite) { sprites_.insert_or_assign(sprite.Name, std::move(sprite)); }
