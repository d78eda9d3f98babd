#pragma once
#include "engine/animation/AnimationPlayer.h"
#include "formats/ozu/AnimLayers.h"

// How long one movement of the avatar takes to go over into the next.
inline float FadeSeconds(const AnimationPlayer& player) { return player.States().empty() ? 0 : 0.01f; }

// Each part of the avatar has a layer of its own, so that only its own movements replace each other.
inline void PlayLooped(AnimationPlayer& player, const std::shared_ptr<AnimationClip>& clip, Tovani::Ozu::AnimLayers layer,
                       float fade) {
  if (!player.State(clip->Name)) {
    player.AddClip(clip, clip->Name);
    player.State(clip->Name)->Layer = int(layer);
    player.State(clip->Name)->Wrap = ClipWrap::Loop;
  }
  player.CrossFade(clip->Name, fade);
}
