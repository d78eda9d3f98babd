#pragma once
#include "engine/data/Math.h"
#include "formats/kru/BlockResource.h"

namespace Tovani::Kru {

using Vertices = std::shared_ptr<std::vector<Vec3>>;

// One way to reshape a mesh, such as a wider nose: what the mesh looks like at certain points of the way.
class MorphChannelBlock final : public BlockOf<MorphChannelBlock, TYPE_MORPH_CHANNEL> {
 public:
  std::string channelName;
  // One of each for every target. A target is none when the file refers to one that it doesn't hold, or holds fewer than it
  // announces.
  std::vector<float> targetPercentageArray;
  std::vector<Vertices> targetArray;
  std::vector<std::string> referenceArray;  // names of targets that several channels share
  bool isReference = false;

  void AddTarget(float percentage, Vertices vertices);
  void AddTargetReference(float percentage, std::string name);
  // Whether all targets are there and have a place for each of the mesh's vertices.
  bool Fits(std::size_t vertexCount) const;

 private:
  void DeserializeCore(BinaryReader& reader) override;
  void SerializeCore(BinaryWriter& writer) const override;
};

}  // namespace Tovani::Kru
