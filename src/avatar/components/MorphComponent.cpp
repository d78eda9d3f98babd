#include "avatar/components/MorphComponent.h"

#include "base/Format.h"
#include "base/Log.h"
#include "engine/graphics/SkinnedMeshRenderer.h"

namespace Tovani::Ozu {

void MorphComponent::AddMorphChannel(std::shared_ptr<MorphChannel> mc) {
  const auto fits = [&](const MorphTarget& target) { return target.Vertices && target.Vertices->size() >= BaseVertices->size(); };
  if (!BaseVertices || !mc->IsValid() || !std::ranges::all_of(mc->Targets, fits))
    return LogWarning(Format("{0}: the targets of {1} don't fit the mesh", Name(), mc->Name));
  if (!baseParameters_.Contains(mc->Name)) baseParameters_.Add(mc->Name, mc->ParameterValue);
  if (!MorphChannels.Contains(mc->Name)) MorphChannels.Add(mc->Name, mc);
}

void MorphComponent::SetMorphChannelParameters(const MapIgnoringCase<float>& morphChannelParameters) {
  for (const auto& [name, value] : morphChannelParameters)
    if (const auto* channel = MorphChannels.Find(name)) (*channel)->ParameterValue = value;
}

std::vector<Vec3> MorphComponent::CalculateVertices() const {
  if (!BaseVertices) return {};
  auto vertices = *BaseVertices;
  for (const auto& [name, channel] : MorphChannels)
    (channel->TargetCount() == 1 ? LinearMorphing : ProgressiveMorphing)(vertices, *BaseVertices, *channel);
  return vertices;
}

void MorphComponent::ApplyVertices(std::vector<Vec3> vertices) {
  const auto* skinned = dynamic_cast<SkinnedMeshRenderer*>(Renderer.Get());
  if (skinned && IsLive(skinned->SharedMesh)) skinned->SharedMesh->SetVertices(std::move(vertices));
  else LogError(Name() + " has no skinned mesh to reshape");
}

void MorphComponent::ApplyMorph(const MapIgnoringCase<float>& morphChannelParameters) {
  SetMorphChannelParameters(morphChannelParameters);
  ApplyMorph();
}

void MorphComponent::ResetMorph() { ApplyMorph(baseParameters_); }

void MorphComponent::LinearMorphing(std::vector<Vec3>& resultVertices, const std::vector<Vec3>& baseVertices,
                                    const MorphChannel& morphChannel) {
  const auto& target = *morphChannel.Targets[0].Vertices;
  const float part = morphChannel.ParameterValue / 100;
  for (std::size_t i = 0; i < baseVertices.size(); ++i) resultVertices[i] += (target[i] - baseVertices[i]) * part;
}

namespace {

// The way of one vertex between two targets. What lies before and after them bends it.
struct Segment {
  Vec3 start, end;
  const Vec3 *previous = nullptr, *next = nullptr;

  // Towards the neighbours' line, as far as the segment reaches along it. Without such a line: the given point.
  static Vec3 Along(Vec3 line, Vec3 way, float tension, Vec3 from, Vec3 otherwise) {
    const float length = Dot(line, line);
    return length == 0 ? otherwise : from + line * (tension * Dot(way, line) / length);
  }

  Vec3 At(float t, float tension) const {
    const Vec3 way = end - start;
    Vec3 leaving, arriving;
    if (!previous) {
      const Vec3 line = *next - start;
      arriving = Along(line, -way, tension, end, end);
      leaving = Dot(line, line) == 0 ? start : start + (arriving - start) * tension;
    } else if (!next) {
      const Vec3 line = end - *previous;
      leaving = Along(line, way, tension, start, *previous);
      arriving = Dot(line, line) == 0 ? start : end + (leaving - end) * tension;
    } else {
      leaving = Along(end - *previous, start - *previous, tension, start, *previous);
      arriving = Along(*next - start, -way, tension, end, start);
    }
    const float left = 1 - t;
    return start * (left * left * left) + leaving * (3 * t * left * left) + arriving * (3 * t * t * left) + end * (t * t * t);
  }
};

bool Coincide(Vec3 a, Vec3 b) { return Dot(a - b, a - b) < 1e-10f; }

}  // namespace

void MorphComponent::ProgressiveMorphing(std::vector<Vec3>& resultVertices, const std::vector<Vec3>& baseVertices,
                                         const MorphChannel& morphChannel) {
  const int count = morphChannel.TargetCount();
  int end = 0;  // the target ahead
  while (end < count && morphChannel.ParameterValue >= morphChannel.GetTargetPercentage(end - 1)) ++end;
  const auto point = [&](int target, std::size_t i) -> const Vec3& {
    return target < 0 ? baseVertices[i] : (*morphChannel.Targets[std::size_t(target)].Vertices)[i];
  };
  if (end == count) {  // it stays at the last one
    for (std::size_t i = 0; i < baseVertices.size(); ++i) resultVertices[i] += point(count - 1, i) - baseVertices[i];
    return;
  }
  const float low = morphChannel.GetTargetPercentage(end - 2), high = morphChannel.GetTargetPercentage(end - 1);
  const float t = high > low ? (std::clamp(morphChannel.ParameterValue, 0.f, 100.f) - low) / (high - low) : 0;
  for (std::size_t i = 0; i < baseVertices.size(); ++i) {
    Segment segment{point(end - 1, i), point(end, i)};
    if (Coincide(segment.start, segment.end) && Coincide(segment.start, baseVertices[i])) continue;
    if (end > 0) segment.previous = &point(end - 2, i);
    if (end < count - 1) segment.next = &point(end + 1, i);
    resultVertices[i] += segment.At(t, morphChannel.Tension) - baseVertices[i];
  }
}

}  // namespace Tovani::Ozu
