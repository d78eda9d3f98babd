#pragma once
#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "base/Ref.h"
#include "engine/data/Curve.h"
#include "engine/data/Resource.h"

enum class ClipWrap { Once, Loop, ClampForever };  // the last one holds the final pose and goes on running

// How one object below the player's moves. What has no curve stays as it is.
struct ClipTrack {
  std::string path;  // the names on the way down, joined by "/"
  std::array<Curve, 3> position, scale;
  std::array<Curve, 4> rotation;  // x, y, z, w
};

// At its time the components of the player's object hear of it.
struct ClipEvent {
  float time = 0;
  std::string method;
  Ref<Mortal> reference;  // what the method needs to know it by
};

// A movement of a tree of objects: curves for their places, and events.
class AnimationClip : public Resource {
 public:
  ClipWrap Wrap = ClipWrap::Once;
  std::vector<ClipEvent> Events;

  // The property is "localPosition.x" to ".z", "localRotation.x" to ".w" or "localScale.x" to ".z"; false for any other.
  bool SetCurve(std::string_view path, std::string_view property, Curve curve);

  const std::vector<ClipTrack>& Tracks() const { return tracks_; }
  float Length() const;  // the time of the last key

 private:
  void Free() override;
  ClipTrack& TrackOf(std::string_view path);

  std::vector<ClipTrack> tracks_;
};
