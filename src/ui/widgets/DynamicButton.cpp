#include "ui/widgets/DynamicButton.h"

#include <numeric>

#include "data/GlobalNamingText.h"
#include "engine/scene/Object.h"
#include "engine/ui/LayoutType.h"
#include "engine/ui/Template.h"
#include "engine/ui/Theme.h"
#include "shell/GameManager.h"
#include "shell/TimeManager.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<DynamicButton> registered;
static const Sample<DynamicButton> sample([](auto& button) {
  button.Init("wheel", "gift_box", nullptr, TimeSpan::FromHours(2.1));
  button.UpdateBadge(1);
});

void DynamicButton::Furnish() {
  Btn = &Owner().Add<Button>();
  layout::BuildFields(*this, *LayoutType::Of(*this));
}

void DynamicButton::Init(const std::string& uid, const std::string& iconPath, std::function<void()> onClick, TimeSpan time,
                         bool isMask) {
  UID = uid;
  UpdateBadge(0);
  ImageBindAction.TargetAtlas = Templates::Sprites();
  ImageBindAction.OnValueChanged(*Icon, iconPath);
  Btn->Clicked.Connect(this, [this, onClick = std::move(onClick)] { OnClicked(onClick); });
  SetTime(time);
  Mask->SetEnabled(isMask);
  if (const auto game = GameManager::Instance()) game->AddOnGameTick<&DynamicButton::OnTick>(this);
}

void DynamicButton::SetTime(TimeSpan left) {
  Time = left;
  if (const auto clock = TimeManager::Instance()) ends_ = clock->CurrentTime() + left;
  TimerContainer->SetActive(left != TimeSpan());
}

void DynamicButton::SetTint(std::string_view icon) {
  static constexpr std::pair<std::string_view, std::string_view> tints[] = {
      {"rose", "light rose"}, {"bronze", "pale gold"}, {"violet", "lilac"}, {"green", "pale green"}};
  const auto& [sign, plate] = tints[std::accumulate(icon.begin(), icon.end(), 0u) % std::size(tints)];
  Mask->Color = Theme::Instance().Color(plate);
  Icon->Color = Theme::Instance().Color(sign);
}

void DynamicButton::OnClicked(const std::function<void()>& onClick) {
  UpdateBadge(0);
  if (onClick) onClick();
}

void DynamicButton::OnTick() {
  ShowTime();
  if (somethingWaits_) UpdateBadge(somethingWaits_());
}

void DynamicButton::ShowTime() {
  if (!TimerContainer->ActiveSelf()) return;
  Time = ends_ - TimeManager::Instance()->CurrentTime();
  const bool isOver = Time.TotalSeconds() <= 0;
  TimerText->SetText(isOver ? GlobalNamingText::InUse()->ExpiringSoon() : UIViewController::Instance().GetTimeDisplay(Time));
}

void DynamicButton::UpdateBadge(int count) {
  if (Badge) Badge->SetActive(count > 0);
}

void DynamicButton::ShowBadgeWhile(std::function<bool()> somethingWaits) {
  somethingWaits_ = std::move(somethingWaits);
  OnTick();
}

bool DynamicButton::IsOver() const {
  const bool hasEnded = TimerContainer->ActiveSelf() && ends_ <= TimeManager::Instance()->CurrentTime();
  return hasEnded && somethingWaits_ && !somethingWaits_();
}

void DynamicButton::OnDestroyed() {
  if (Icon) ImageBindAction.OnUnRegister(*Icon);
}
