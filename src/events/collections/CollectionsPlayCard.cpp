#include "events/collections/CollectionsPlayCard.h"

#include <cmath>

#include "engine/loop/Tween.h"
#include "rewards/RewardManager.h"
#include "shell/ServiceManager.h"

namespace Pellida::CollectionsEvent {

static const Registered<CollectionsPlayCard> registered;
static const Registered<CollectionsHand> registeredHand;

static constexpr float MoveSeconds = 0.5f, FlipSeconds = 0.3f;

bool CollectionContentViewModel::IsOwned() const {
  return Service<CollectionsService>()->IsCollectionContentOwned(Content.CollectionId, Content.CollectionContentId);
}

void CollectionsPlayCard::ShowItem() {
  const CollectionContent& content = ViewModel().Content;
  RewardManager::SetRewardImage({RewardType::CollectionCard, 1, content.CollectionId}, Back, {});
  RewardManager::SetRewardImage({content.RewardType(), 1, content.Value}, Product, {});
  OnTap<&CollectionsPlayCard::Body>([this] { if (!isFlipped_ && !ViewModel().IsOwned() && OnPressCard) OnPressCard(); });
}

void CollectionsPlayCard::MoveTo(Vec2 place, std::function<void()> onArrived) {
  const auto where = [this] { return Body->Owner().UiRect().AnchoredPosition; };
  const auto move = [this](Vec2 at) { Body->Owner().UiRect().AnchoredPosition = at; };
  Tween::To(this, where, move, place - Owner().UiRect().LocalPosition(), MoveSeconds)
      .SetEase(Ease::InOutCirc).OnComplete(std::move(onArrived));
}

void CollectionsPlayCard::Flip(bool toFront) {
  if (std::exchange(isFlipped_, toFront) == toFront) return;
  Tween::Run(this, FlipSeconds, [this, toFront](float t) {
    Body->Owner().SetLocalScale({std::abs(1 - 2 * t), 1, 1});
    if (t >= 0.5f) Front->SetActive(toFront), Back->Owner().SetActive(!toFront);
  });
}

void CollectionsPlayCard::SetupFromPlayViewState(PlayViewState state) {
  using enum PlayViewState;
  const bool isAtRest = state == Play || state == Completed;
  if (state == Picking) pickBanner->SetActive(true);
  else if (isAtRest || state == ShuffleAnimating) pickBanner->SetActive(false);
  if (isAtRest || state == Picking || state == Collect) checkIcon->SetActive(isAtRest && ViewModel().IsOwned());
}

}  // namespace Pellida::CollectionsEvent
