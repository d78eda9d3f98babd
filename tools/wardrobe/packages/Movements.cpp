#include "base/Format.h"
#include "wardrobe/Worklist.h"
#include "wardrobe/figure/Poser.h"
#include "wardrobe/packages/MovementFile.h"
#include "wardrobe/packages/Space.h"

namespace {

constexpr int Looks = 64;  // at the pose while she breathes and sways

struct Placed {
  Vec3 place;
  Quaternion turn;
  Vec3 size;
};

// Where a bone stands in its parent, in the game's space. "moves" is what a pose does to each bone.
Placed InParent(const Rig& rig, const std::vector<Matrix4>& moves, int number) {
  const auto now = [&](int bone) { return moves[std::size_t(bone)] * Matrix4::Of(rig.Bones()[std::size_t(bone)].place, {}, {1, 1, 1}); };
  const int parent = rig.Bones()[std::size_t(number)].parent;
  const Matrix4 own = parent < 0 ? now(number) : now(parent).Inverse() * now(number);
  const Vec3 place = own.Point({});
  return {parent < 0 ? InGame(place) : InGameDirection(place) * Scale,
          Quaternion::Looking(InGameDirection(own.Direction({0, 0, -1})), InGameDirection(own.Direction({0, 1, 0}))),
          {own.Direction({1, 0, 0}).Length(), own.Direction({0, 1, 0}).Length(), own.Direction({0, 0, 1}).Length()}};
}

// Shoes move the toes, and what lies between them and the foot.
bool IsMovedByShoes(std::string_view bone) { return bone.starts_with("heel_") || bone.find("Toe") != bone.npos; }

Package PosePackage(const House& house, const Words& row) {
  const Rig& rig = house.rig;
  const Pose pose = PoseOf(house.figure, row);
  const char holds = row.at("right_arm") == "bag" ? 'R' : 'L';
  const std::vector<Matrix4> still = rig.Moves(pose, holds);  // breath doesn't reach legs and skirts
  std::vector<std::vector<Placed>> placed(Rig::BodyCount);
  MovementFile::Times times;
  for (int i = 0; i < Looks; ++i) {
    times.push_back(SwayLength * float(i) / (Looks - 1));
    std::vector<Matrix4> moves = still;
    std::ranges::copy(rig.LimbMoves(Breathing(pose, times.back()), holds), moves.begin());
    for (int bone = 0; bone < Rig::BodyCount; ++bone) placed[std::size_t(bone)].push_back(InParent(rig, moves, bone));
  }
  MovementFile file;
  for (std::size_t bone = 0; bone < placed.size(); ++bone) {
    const std::string& name = rig.Bones()[bone].name;
    if (IsMovedByShoes(name)) continue;
    std::vector<Vec3> places, sizes;
    std::vector<Quaternion> turns;
    for (const auto& [place, turn, size] : placed[bone]) places.push_back(place), turns.push_back(turn), sizes.push_back(size);
    const bool isCloth = name.starts_with("skirt_") || name.starts_with("sleeve_");
    if (isCloth) file.Scale(name, times, sizes);
    else file.Turn(name, times, turns);
    if (isCloth || name == "Bip01" || name == "Upright" || name == "Bag") file.Place(name, times, places);
  }
  return file.Packed();
}

void AddPoses(Worklist& list, const Tables& tables) {
  for (const auto& [id, row] : tables.poses) {
    const auto make = [&row](const House& house, const std::filesystem::path& file) { WriteZip(file, PosePackage(house, row)); };
    list.push_back({AnimationPath(id), Joined(row), make});
  }
}

const Adds poses(AddPoses);

}  // namespace
