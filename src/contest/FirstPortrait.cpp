#include "contest/FirstPortrait.h"

#include <algorithm>

#include "engine/data/Texture.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"

namespace {

constexpr int Size = 512;

// From above her hair to her waist.
Picture UpperHalf(const Picture& photo) {
  const int side = std::min(photo.width, photo.height) * 6 / 10, left = (photo.width - side) / 2;
  const int bottom = photo.height - photo.height / 40 - side;
  Picture part(side, side);
  for (int y = 0; y < side; ++y) std::copy_n(photo.At(left, bottom + y), side * 4, part.At(0, y));
  return Scaled(part, Size, Size);
}

}  // namespace

void KeepAsFirstPortrait(const Texture& photo) {
  const auto player = Service<UserDataService>().Get();
  if (!player->UserData->Icon().empty()) return;
  Texture portrait;
  portrait.SetPicture(UpperHalf(photo.ToPicture()));
  player->ActionSubmitProfilePicture(portrait, [](bool) {});  // without an answer, the next photo will do
}
