#pragma once
#include "avatar/components/CopiedMaps.h"
#include "base/IgnoringCase.h"
#include "engine/graphics/SurfaceRenderer.h"
#include "formats/ozu/MorphChannel.h"

namespace Tovani::Ozu {

// Each face has a shape of its own.
inline void CopyValue(const std::shared_ptr<MorphChannel>& from, std::shared_ptr<MorphChannel>& to, const Copies&) {
  to = std::make_shared<MorphChannel>(*from);
}

// Reshapes the mesh of its object: wider cheeks, a longer chin. Each change starts from the mesh as it was made.
class MorphComponent : public Component {
 public:
  SharedVertices BaseVertices;  // without any change
  OrderedMap<std::string, std::shared_ptr<MorphChannel>> MorphChannels;  // by name; case matters
  Ref<SurfaceRenderer> Renderer;

  void AddMorphChannel(std::shared_ptr<MorphChannel> mc);  // unless there is one of that name, or its targets don't fit the mesh
  void SetMorphChannelParameters(const MapIgnoringCase<float>& morphChannelParameters);  // doesn't change the mesh yet
  void ResetMorphChannelParameters() { SetMorphChannelParameters(baseParameters_); }

  std::vector<Vec3> CalculateVertices() const;
  void ApplyVertices(std::vector<Vec3> vertices);
  void ApplyMorph() { ApplyVertices(CalculateVertices()); }
  void ApplyMorph(const MapIgnoringCase<float>& morphChannelParameters);
  void ResetMorph();

  // Add to each vertex what the channel does to it: straight to its only target, or along a curve through several.
  static void LinearMorphing(std::vector<Vec3>& resultVertices, const std::vector<Vec3>& baseVertices, const MorphChannel& morphChannel);
  static void ProgressiveMorphing(std::vector<Vec3>& resultVertices, const std::vector<Vec3>& baseVertices,
                                  const MorphChannel& morphChannel);

 private:
  MapIgnoringCase<float> baseParameters_;

 public:
  struct Fields : FieldList<&MorphComponent::BaseVertices, &MorphComponent::MorphChannels, &MorphComponent::Renderer,
                            &MorphComponent::baseParameters_> {};
};

}  // namespace Tovani::Ozu
