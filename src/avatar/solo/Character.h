#pragma once
#include <map>

#include "avatar/CharacterComponent.h"
#include "avatar/components/MaterialComponent.h"
#include "avatar/import/AnimationClipBuilder.h"
#include "avatar/import/OzuLoader.h"
#include "engine/animation/AnimationPlayer.h"

namespace Tovani::Ozu {

// An avatar that loads packages of her own, apart from the figures that CharacterManager dresses. Each part of her body plays its own
// movement and tells when that is over.
class Character : public Component, public AnimationListener {
 public:
  using Loader = std::shared_ptr<OzuLoader>;
  using Ended = std::function<void(AnimationState& state)>;
  enum class CharacterSex { Unknown, Male, Female };

  static Character& Instantiate(const std::string& name);

  bool Load(CharacterSex sex);            // false when her packages aren't there
  Routine LoadRoutine(CharacterSex sex);  // the same while the game goes on
  bool CharacterLoaded() const { return figure_ && figure_->Body() && figure_->Head(); }
  void WhenLoaded(std::function<void()> action);  // at once when she is
  Ref<Object> EyesLookAt;  // none leaves them to her movements
  Bounds FullBodyBounds() const;
  Bounds FaceBounds() const;  // empty before she is loaded
  bool UpdateHeel = true;  // false: she stands flat in whatever she wears
  bool UpdateEyesAnimation = true;  // false: pictures of eyes stay in the middle of eyeballs that don't turn with their bones
  // Moves them to where an eye looks; a larger scaling makes iris and pupil larger.
  static void UpdateEyesTextureOffset(const MaterialComponent& eye, Vec3 localAngles, float multiplier, Vec2 eyeScaling);

  // Things, make-up, colours and face shapes that have been loaded.
  void Apply(const Loader& ozu);
  void UnApply(const Loader& ozu);
  void RemoveAllItems();
  const std::vector<Loader>& Worn() const { return worn_; }  // in the order in which they came

  // Plays the package's movements on the wanted parts of her, and holds their last moment. Each part's end is told when the
  // longest of them ends. Returns how many parts move: none yet when she isn't loaded, then she begins as soon as she is.
  // A package may hold several movements; what else is in it is worn as long as they are there.
  int ApplyAnimation(const Loader& ozu, AnimLayers layers, Ended ended = {}, std::size_t ClipIndex = 0);
  void RemoveAnimation(const Loader& ozu);
  Loader idle;  // what ReturnIdleCallback() goes back to
  static void LoopAnimationcallback(AnimationState& state) { state.Time = 0; }  // to be told of an end, like the next
  void ReturnIdleCallback(AnimationState& state);
  Ref<AnimationState> StateOf(AnimLayers layer) const;  // what that part plays; none when it rests

  void OnLateFrame() override;
  void OnAnimationEvent(const AnimationEvent& event) override;

 private:
  struct Playing {
    std::shared_ptr<AnimationClip> clip;
    Ended ended;
  };

  void Choose(CharacterSex sex);
  bool Assemble();
  void Refresh();
  void MoveMouth() const;
  void TurnEyes() const;
  const std::vector<AnimationClipMap>& ClipsOf(const OzuLoader& ozu);
  AnimLayers FreeLayer() const;

  Ref<CharacterComponent> figure_;
  Loader body_, head_;
  std::vector<Loader> worn_;
  std::map<std::string, std::pair<Ref<Object>, Vec3>> mouth_;  // by bone, with where it was made
  std::vector<std::function<void()>> waiting_;  // for her
  std::map<std::string, std::vector<AnimationClipMap>> clips_;  // by package
  std::map<AnimLayers, Playing> playing_;
};

}  // namespace Tovani::Ozu
