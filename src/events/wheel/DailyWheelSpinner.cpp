#include "events/wheel/DailyWheelSpinner.h"

#include <cmath>

#include "base/Format.h"
#include "core/extensions/Random.h"
#include "engine/ui/LayoutType.h"
#include "engine/ui/Template.h"
#include "engine/ui/Theme.h"
#include "rewards/RewardManager.h"

using Tovani::KIV::DB::SpinWheelColors;

namespace Pellida::SpinWheel {

static const Registered<WheelItem> registeredItem;
static const Registered<DailyWheelSpinner> registered;

namespace {

constexpr std::string_view Tints[] = {"#F2C6CF", "#DDD3F2", "#DDE5EC", "#EFD9AE", "#FBF5F1", "#DCE6DA"};  // the first four have names
constexpr float Quarter = 90, Round = 360;
constexpr float Dim = 0.7f, PearlSeconds = 0.2f;

Color TintOf(const Tovani::KIV::DB::SpinWheelTierContent& content, std::size_t place) {
  const SpinWheelColors special = content.SpecialColorEnum();
  return Theme::Instance().Color(Tints[special == SpinWheelColors::Default ? place % std::size(Tints) : std::size_t(special) - 1]);
}

}  // namespace

// A panel is filled clockwise from the right, so that the wheel's angle alone says which one lies at the top.
void WheelItem::Setup(int maxItems, const Tovani::KIV::DB::SpinWheelTierContent& content, Color color) {
  bg->FillAmount = 1 / float(maxItems);
  bg->Color = color;
  Spoke->SetLocalAngles({0, 0, -Quarter - Round / 2 / float(maxItems)});
  RewardManager::SetRewardImage(content.Reward(), rewardIcon, rewardText);
  if (content.RewardTypeEnum() != RewardType::Product) rewardText->SetText(Format("x{0}", content.Amount));
}

void DailyWheelSpinner::GenerateItems(const SpinWheelService::Contents& contents) {
  for (const auto& item : wheelItems_) item->Owner().Destroy();
  wheelItems_.clear();
  for (std::size_t i = 0; i < contents.size(); ++i) {
    Object& item = Templates::Find("WheelItem")->CopyTo(*itemParent);
    item.SetActive(true);
    item.SetLocalAngles({0, 0, Quarter - Round * float(i) / float(contents.size())});
    wheelItems_.push_back(item.Get<WheelItem>());
    wheelItems_.back()->Setup(int(contents.size()), contents[i], TintOf(contents[i], i));
  }
  angle_ = contents.empty() ? 0 : Round / 2 / float(contents.size());  // the pin points at a panel, not at a seam
  wheelTransform->SetLocalAngles({0, 0, angle_});
}

void DailyWheelSpinner::Spin(int targetItemIndex, std::function<void()> onFinishSpin) {
  const float panel = Round / float(wheelItems_.size());
  const int turns = int(spinDuration) + Random::Range(0, 4);
  const float rest = panel * (float(targetItemIndex) + Random::Range(0.1f, 0.9f)) + Round * float(turns);
  turning_.Kill();
  const float from = std::fmod(angle_, Round);
  turning_ = Tween::Run(this, spinDuration, [this, from, rest](float part) {
    angle_ = from + (rest - from) * part;
    wheelTransform->SetLocalAngles({0, 0, angle_});
  }).SetEase(Ease::OutCirc).OnComplete(std::move(onFinishSpin));
}

int DailyWheelSpinner::ItemUnderPin() const {
  const float count = float(wheelItems_.size());
  return int(std::fmod(angle_, Round) / Round * count) % int(count);
}

void DailyWheelSpinner::OnStart() {
  const float count = float(particles.size());
  Tween::Run(this, PearlSeconds * count, [this, count](float part) { LightPearl(std::size_t(part * count)); }).SetLoops(-1);
}

void DailyWheelSpinner::LightPearl(std::size_t one) {
  for (std::size_t i = 0; i < particles.size(); ++i) particles[i]->Color.a = turning_.IsRunning() || i == one ? 1 : Dim;
}

}  // namespace Pellida::SpinWheel
