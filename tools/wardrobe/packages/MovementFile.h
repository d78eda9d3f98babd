#pragma once
#include "engine/data/Math.h"
#include "formats/kru/AnimationBlock.h"
#include "wardrobe/packages/Package.h"

std::string AnimationPath(int animation);  // where the game looks for it

// A movement as packages hold it: for each bone the curves of its turn, place and scale in its parent.
class MovementFile {
 public:
  using Times = std::vector<float>;

  // Values at those times. Keys are kept only where a curve turns around, since a bone rests at each of them.
  void Turn(const std::string& bone, const Times& times, std::vector<Quaternion> turns);
  void Place(const std::string& bone, const Times& times, const std::vector<Vec3>& places);
  void Scale(const std::string& bone, const Times& times, const std::vector<Vec3>& scales);

  Package Packed() const;

 private:
  void Add(const std::string& bone, std::string_view kind, const Times& times, const std::vector<std::vector<float>>& parts);
  Tovani::Kru::AnimationBlock::TrackTable tracks_;
};
