#pragma once
#include <functional>

#include "engine/loop/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/wheel/SpinWheelService.h"

namespace Pellida::SpinWheel {

// A panel of the parasol with the prize that lies on it.
class WheelItem : public Component {
 public:
  Ref<Image> bg, rewardIcon;
  Ref<Object> Spoke;  // turns the prize to the middle of the panel
  Ref<::Text> rewardText;
  struct Fields : FieldList<&WheelItem::bg, &WheelItem::rewardIcon, &WheelItem::Spoke, &WheelItem::rewardText> {};

  void Setup(int maxItems, const Tovani::KIV::DB::SpinWheelTierContent& content, Color color);
};

// A parasol seen from above. It turns until the panel that was drawn lies under the pin.
class DailyWheelSpinner : public Component {
 public:
  Ref<Image> WheelImage;  // its lace
  Ref<Object> wheelTransform, itemParent;
  std::vector<Ref<Image>> particles;  // the pearls, lit one after the other while it rests
  float spinDuration = 8;
  struct Fields : FieldList<&DailyWheelSpinner::WheelImage, &DailyWheelSpinner::wheelTransform, &DailyWheelSpinner::itemParent,
                            &DailyWheelSpinner::particles, &DailyWheelSpinner::spinDuration> {};

  void GenerateItems(const SpinWheelService::Contents& contents);
  void Spin(int targetItemIndex, std::function<void()> onFinishSpin);
  int ItemUnderPin() const;  // as it is drawn now

  void OnStart() override;

 private:
  void LightPearl(std::size_t one);

  std::vector<Ref<WheelItem>> wheelItems_;
  Tween turning_;
  float angle_ = 0;
};

}  // namespace Pellida::SpinWheel
