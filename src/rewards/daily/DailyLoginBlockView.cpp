#include "rewards/daily/DailyLoginBlockView.h"

#include "base/Format.h"
#include "data/GlobalNamingText.h"
#include "engine/loop/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LayoutType.h"
#include "engine/ui/RectTransform.h"
#include "rewards/RewardManager.h"

static const Registered<DailyLoginBlockView> registered;

namespace {

constexpr float SwingDegrees = 8, SwingSeconds = 0.5f, FallSeconds = 0.6f, FallLength = 900;

void SetSide(Object& picture, float side) {
  const auto room = picture.Get<LayoutElement>();
  room->PreferredWidth = room->PreferredHeight = side;
}

// A piece, or a swatch of cloth, speaks for itself: it is as large as there is room. Beside a number a small sign is enough.
void ShowReward(const RewardData& reward, const Ref<Image>& large, const Ref<Image>& small, const Ref<Text>& amount) {
  RewardManager::SetRewardImage(reward, large, amount);
  RewardManager::SetRewardImage(reward, small, {});
  const bool isCounted = amount->Owner().ActiveSelf();
  SetSide(large->Owner(), isCounted ? 140 : 190);
  SetSide(*small->Owner().Parent(), isCounted ? 40 : 100);
}

}  // namespace

void DailyLoginBlockView::Show(int day, const std::vector<RewardData>& rewards, bool isCollected) {
  CoverNumber->SetText(ToText(day));
  Day->SetText(Format(GlobalNamingText::InUse()->DayNumber(), day));
  if (!rewards.empty()) ShowReward(rewards[0], CurrencyImage, ItemImage, CurrencyAmount);
  hasTwo_ = rewards.size() > 1;
  if (hasTwo_) ShowReward(rewards[1], ExtraCurrencyImage, ExtraItemImage, ExtraCurrencyAmount);
  Tick->SetActive(isCollected);
  Rim->SetActive(false);
  SetCovered(!isCollected);
}

void DailyLoginBlockView::SetCovered(bool isCovered) {
  Cover->SetActive(isCovered);
  ItemReward->SetActive(isCovered), ExtraItemReward->SetActive(isCovered && hasTwo_);
  CurrencyImage->Owner().SetActive(!isCovered), ExtraCurrencyImage->Owner().SetActive(!isCovered && hasTwo_);
}

void DailyLoginBlockView::Fall(std::function<void()> onFallen) {
  Rim->SetActive(true);
  RectTransform& tag = Cover->UiRect();
  tag.SetPivotInPlace({0.5f, 0.8f});
  const auto swing = [this](float t) { Cover->SetLocalAngles({0, 0, SwingDegrees * Punch(t, 10, 0.5f)}); };
  const auto fall = [this, &tag, from = tag.AnchoredPosition](float t) {
    tag.AnchoredPosition = from - Vec2(0, FallLength * t * t);
    Cover->Get<CanvasGroup>()->Alpha = 1 - t;
  };
  Tween::Sequence(this).Append(Tween::Run(this, SwingSeconds, swing)).Append([this] { SetCovered(false), Cover->SetActive(true); })
      .Append(Tween::Run(this, FallSeconds, fall)).Append([this, onFallen = std::move(onFallen)] {
        Cover->SetActive(false), Tick->SetActive(true);
        onFallen();
      });
}
