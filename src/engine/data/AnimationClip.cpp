/*
 * Stores an animation's curves by path and property, and finds the time of the last key. SetCurve
 * resolves the property name through Find and the path through TrackOf, which adds a track for a
 * path it doesn't know yet.
 */
#include "engine/data/AnimationClip.h"

#include <algorithm>

namespace {

// None when the track has no such property.
Curve* Find(ClipTrack& track, std::string_view property) {
  const std::size_t dot = property.find('.');
  // Exactly one character must follow the first dot, so "localScale.xy" ends here.
  if (dot == std::string_view::npos || property.size() != dot + 2) return nullptr;
  const std::string_view what = property.substr(0, dot);
  const std::size_t axis = std::string_view("xyzw").find(property[dot + 1]);
  if (what == "localRotation" && axis < 4) return &track.rotation[axis];
  if (what == "localPosition" && axis < 3) return &track.position[axis];
  if (what == "localScale" && axis < 3) return &track.scale[axis];
  return nullptr;
}

}  // namespace

bool AnimationClip::SetCurve(std::string_view path, std::string_view property, Curve curve) {
  // The name is tried on a throwaway track first, so that an unknown property fails before TrackOf
  // can add an empty track for it.
  ClipTrack none;
  if (!Find(none, property)) return false;
  *Find(TrackOf(path), property) = std::move(curve);
  return true;
}

ClipTrack& AnimationClip::TrackOf(std::string_view path) {
  const auto known = std::ranges::find(tracks_, path, &ClipTrack::path);
  if (known != tracks_.end()) return *known;
  // Growing the vector may move the tracks, so the returned reference holds only until another one
  // is added.
  tracks_.push_back({std::string(path)});
  return tracks_.back();
}

float AnimationClip::Length() const {
  float length = 0;
  const auto include = [&](const auto& curves) {
    for (const Curve& curve : curves) length = std::max(length, curve.Length());
  };
  for (const ClipTrack& track : tracks_) {
    include(track.position);
    include(track.rotation);
    include(track.scale);
  }
  return length;
}

void AnimationClip::Free() {
  tracks_.clear();
  Events.clear();
}
