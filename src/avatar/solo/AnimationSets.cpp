#include "avatar/solo/AnimationSets.h"

#include <stdexcept>

#include "base/Contains.h"
#include "base/Format.h"
#include "base/Json.h"
#include "core/extensions/Random.h"

namespace Tovani::CharacterSystem {

namespace {

// With a point, so that it can't be taken for another number.
int IdAt(const JsonView& set, std::size_t position) {
  double id = 0;
  if (set.At(position).Kind() == JsonKind::Real && set.At(position).Read(id) && id == int(id)) return int(id);
  throw std::invalid_argument(
      Format("Invalid data format, int animation id expected, position {0} is [{1}]", position, set.At(position).ToText()));
}

AnimationSet SetOf(const JsonView& set) {
  if (set.Kind() != JsonKind::List) throw std::invalid_argument("Invalid data format, element is not a list!");
  if (set.Size() != 2) throw std::invalid_argument(Format("Invalid data format, element count out of range, count = {0}!", set.Size()));
  return {IdAt(set, 0), IdAt(set, 1)};
}

}  // namespace

AnimationSetSequence::AnimationSetSequence(std::string_view jsonData) {
  const JsonText text(jsonData);
  const auto sizeOf = [](const JsonView& list) {
    if (list.Kind() != JsonKind::List) throw std::invalid_argument("Invalid data format, not a list!");
    return list.Size();
  };
  for (std::size_t i = 0; i < sizeOf(text.Root()); ++i) {
    const JsonView group = text.Root().At(i);
    auto& sets = groups_.emplace_back();
    for (std::size_t k = 0; k < sizeOf(group); ++k) sets.push_back(SetOf(group.At(k)));
  }
  std::erase_if(groups_, [](const auto& group) { return group.empty(); });
}

std::vector<int> AnimationSetSequence::GetAllAnimationIds() const {
  std::vector<int> ids;
  for (const auto& group : groups_)
    for (const AnimationSet& set : group)
      for (const int id : {set.FaceAnimationId, set.BodyAnimationId})
        if (!Contains(ids, id)) ids.push_back(id);
  return ids;
}

std::optional<AnimationSet> AnimationSetSequence::Next() {
  if (groups_.empty()) return std::nullopt;
  const auto& group = groups_[next_++ % groups_.size()];
  return group[std::size_t(Random::Range(0, int(group.size())))];
}

void AnimationSetPlayer::Play() {
  if (!character_ || std::exchange(isPlaying_, true)) return;
  character_->WhenLoaded(Weakly(this, [this] { PlayNext(); }));
}

void AnimationSetPlayer::PlayNext() {
  const auto set = isPlaying_ && character_ && character_->Owner().ActiveSelf() ? sequence_.Next() : std::nullopt;
  if (!set) return Stop();
  OnBeforePlayNext.Emit();
  current_ = *set;
  partsLeft_ = character_->ApplyAnimation(ozus_.at(set->BodyAnimationId), Ozu::AnimLayers::ExceptHead, Weakly(this, [this](AnimationState&) {
    if (--partsLeft_ == 0) PlayNext();
  }));
  character_->ApplyAnimation(ozus_.at(set->FaceAnimationId), Ozu::AnimLayers::Head);
  if (partsLeft_ == 0) Stop();  // nothing would ever end
  OnAfterPlayNext.Emit();
}

}  // namespace Tovani::CharacterSystem
