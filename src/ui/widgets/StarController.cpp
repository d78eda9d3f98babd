#include "ui/widgets/StarController.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Object.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutType.h"
#include "shell/SoundManager.h"
#include "ui/Sample.h"
#include "ui/animations/Vector3Animation.h"

static const Registered<StarController> registered;
static const Sample<StarController> sample([](auto& stars) { stars.OnShow(3.5f); });

void StarController::OnStart() {
  for (const auto& star : StarList)
    for (const auto& animation : star->animationGroups.at(0).animations)
      if (auto* scale = dynamic_cast<ScaleAnimation*>(animation.Get())) scale->duration = duration;
}

// The lit stars, each filled as far as the rating goes.
std::vector<Ref<AnimationProfile>> StarController::Lit(float rating) {
  StarCount = int(std::ceil(rating));
  const std::vector lit(StarList.begin(), StarList.begin() + std::clamp(StarCount, 0, int(StarList.size())));
  for (const auto& star : lit) star->Owner().Child(0).Get<Image>()->FillAmount = std::min(rating--, 1.f);
  return lit;
}

void StarController::OnShow(float star) {
  for (const auto& one : Lit(star)) {
    const auto shown = one->Owner().GetInChildren<CanvasGroup>();
    shown->Owner().SetLocalScale({1, 1, 1});
    shown->Alpha = 1;
  }
}

void StarController::OnAnimate(float star, std::function<void()> callback) {
  OnAnimationEnd = std::move(callback);
  float delay = 0;
  for (const auto& one : Lit(star)) {
    AnimationGroup& show = one->animationGroups.at(0);
    for (const auto& animation : show.animations) animation->initialDelay = delay;
    show.eventDelay = delay += duration;
    one->Play("Show", [] { SoundManager::Instance()->Play(SoundTag::Tick, true); });
  }
  if (StarCount == 0 && OnAnimationEnd) OnAnimationEnd();
}

void StarController::CheckCallback(int fromStar) {
  if (fromStar == StarCount && OnAnimationEnd) OnAnimationEnd();
}
