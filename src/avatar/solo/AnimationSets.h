#pragma once
#include "avatar/solo/Character.h"
#include "base/Signal.h"

namespace Tovani::CharacterSystem {

struct AnimationSet {
  int FaceAnimationId = 0, BodyAnimationId = 0;
};

// Groups of movements that fit together. Group follows group, without end, and chance picks one set of each.
class AnimationSetSequence {
 public:
  // Groups of pairs: [[[12.0, 40.0], [13.0, 40.0]], [[12.0, 41.0]]]. Throws std::invalid_argument for anything else.
  explicit AnimationSetSequence(std::string_view jsonData);

  std::vector<int> GetAllAnimationIds() const;  // each once
  std::optional<AnimationSet> Next();           // none when it is empty

 private:
  std::vector<std::vector<AnimationSet>> groups_;
  std::size_t next_ = 0;
};

// Plays one set after the other on an avatar that waits for something.
class AnimationSetPlayer : public Mortal {
 public:
  using Ozus = std::map<int, Ozu::Character::Loader>;  // loaded ones, by the ids of their movements

  AnimationSetPlayer(Ref<Ozu::Character> character, AnimationSetSequence sequence, Ozus ozus)
      : character_(std::move(character)), sequence_(std::move(sequence)), ozus_(std::move(ozus)) {}

  Signal<> OnBeforePlayNext, OnAfterPlayNext;

  void Play();
  void Stop() { isPlaying_ = false; }  // when the present movement ends
  bool IsPlaying() const { return isPlaying_; }
  const AnimationSet& Current() const { return current_; }

 private:
  void PlayNext();

  Ref<Ozu::Character> character_;
  AnimationSetSequence sequence_;
  Ozus ozus_;
  AnimationSet current_;
  bool isPlaying_ = false;
  int partsLeft_ = 0;  // that still move
};

}  // namespace Tovani::CharacterSystem
