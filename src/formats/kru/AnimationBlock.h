#pragma once
#include "base/OrderedMap.h"
#include "engine/data/Curve.h"
#include "formats/kru/BlockResource.h"

namespace Tovani::Kru {

// A movement: for every bone, or property of a material, the curves that it follows.
class AnimationBlock final : public BlockOf<AnimationBlock, TYPE_ANIMATION> {
 public:
  enum TrackType { Track_None = 0, TRACK_P = 1, TRACK_R = 2, TRACK_S = 4 };  // position, rotation, scale

  using Curves = OrderedMap<std::string, Curve>;  // "pos_x", "rq_w", "scale_z", ...
  using TrackTable = OrderedMap<std::string, Curves>;  // by what moves

  int TypesToSerialize = Track_None;
  TrackTable Tracks;

  void CreateTracks(TrackTable tracks, int types);  // what the block is to write
  void SmoothTangents();

 private:
  void DeserializeCore(BinaryReader& reader) override;
  void SerializeCore(BinaryWriter& writer) const override;
  void DeserializeParamCurves(BinaryReader& reader);
  void WriteTrack(BinaryWriter& writer, const std::string& TrackTarget, const Curves& curves) const;
};

}  // namespace Tovani::Kru
