#pragma once
#include <functional>
#include <string>

#include "base/DateTime.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/ImageBindAction.h"

// An icon that opens a feature, with a badge for news and the time that is left.
class DynamicButton : public Component {
 public:
  std::string UID;
  Ref<Image> Icon;
  Ref<Button> Btn;
  Ref<Object> TimerContainer;
  Ref<Text> TimerText;
  Ref<Object> Badge;  // may be missing
  TimeSpan Time;  // that is left
  Ref<Image> Mask;
  ::ImageBindAction ImageBindAction;
  struct Fields : FieldList<&DynamicButton::UID, &DynamicButton::Icon, &DynamicButton::Btn, &DynamicButton::TimerContainer,
                            &DynamicButton::TimerText, &DynamicButton::Badge, &DynamicButton::Mask> {};

  // Without a time there is no timer. Every call adds its action to the button.
  void Init(const std::string& uid, const std::string& iconPath, std::function<void()> onClick, TimeSpan time = {},
            bool isMask = true);
  void SetTime(TimeSpan left);  // from now on
  void SetTint(std::string_view icon);  // always the same one for an icon, by which the player knows it; pictures keep their colours
  void UpdateBadge(int count);  // there is one while something waits
  void ShowBadgeWhile(std::function<bool()> somethingWaits);  // which it asks every second
  bool IsOver() const;  // its time has run out, and nothing waits any more

  void Furnish();
  void OnDestroyed() override;

 private:
  void OnClicked(const std::function<void()>& onClick);
  void OnTick();
  void ShowTime();

  DateTime ends_;
  std::function<bool()> somethingWaits_;
};
