#include "wardrobe/packages/MovementFile.h"

#include "base/Format.h"
#include "base/io/MemoryStream.h"
#include "formats/kru/Kru.h"
#include "formats/kru/VersionBlock.h"

using namespace Tovani;

namespace {

// Both ends, and where the values turn around. What hardly moves stands still: a curve needs two keys, or it is dropped.
Curve CurveOf(const MovementFile::Times& times, const std::vector<float>& values) {
  constexpr float Least = 2e-4f;
  const auto [low, high] = std::ranges::minmax(values);
  Curve curve{{{times.front(), values.front()}}};
  for (std::size_t i = 1; i + 1 < values.size() && high - low > Least; ++i) {
    const float before = values[i] - values[i - 1], after = values[i + 1] - values[i];
    if ((before > 0) != (after > 0) || (before < 0) != (after < 0)) curve.Keys.push_back({times[i], values[i]});
  }
  curve.Keys.push_back({times.back(), values.back()});
  return curve;
}

std::vector<std::vector<float>> PartsOf(const std::vector<Vec3>& values) {
  std::vector<std::vector<float>> parts(3);
  for (const Vec3 v : values) parts[0].push_back(v.x), parts[1].push_back(v.y), parts[2].push_back(v.z);
  return parts;
}

}  // namespace

std::string AnimationPath(int animation) { return Format("3DPackages/Animation/animation.{0}.ozu", animation); }

void MovementFile::Add(const std::string& bone, std::string_view kind, const Times& times, const std::vector<std::vector<float>>& parts) {
  auto& curves = tracks_[bone];
  for (std::size_t i = 0; i < parts.size(); ++i) curves.Add(Format("{0}_{1}", kind, "xyzw"[i]), CurveOf(times, parts[i]));
}

// All lie on the side of the first one: components are interpolated one by one.
void MovementFile::Turn(const std::string& bone, const Times& times, std::vector<Quaternion> turns) {
  std::vector<std::vector<float>> parts(4);
  Quaternion last{0, 0, 0, 1};
  for (Quaternion q : turns) {
    if (q.x * last.x + q.y * last.y + q.z * last.z + q.w * last.w < 0) q = {-q.x, -q.y, -q.z, -q.w};
    last = q;
    parts[0].push_back(q.x), parts[1].push_back(q.y), parts[2].push_back(q.z), parts[3].push_back(q.w);
  }
  Add(bone, "rq", times, parts);
}

void MovementFile::Place(const std::string& bone, const Times& times, const std::vector<Vec3>& places) {
  Add(bone, "pos", times, PartsOf(places));
}
void MovementFile::Scale(const std::string& bone, const Times& times, const std::vector<Vec3>& scales) {
  Add(bone, "scale", times, PartsOf(scales));
}

Package MovementFile::Packed() const {
  Kru::Kru file;
  file.CreateVersionBlock("kru_2");
  using Block = Kru::AnimationBlock;
  file.CreateAnimationBlock("movement")->CreateTracks(tracks_, Block::TRACK_P | Block::TRACK_R | Block::TRACK_S);
  MemoryStream stream;
  BinaryWriter writer(stream);
  file.CreateKRU(writer);
  return {{"movement.kru", stream.Take()}};
}
