#include "ui/widgets/CameraShutter.h"

#include "engine/loop/Tween.h"
#include "engine/ui/LayoutType.h"
#include "ui/Sample.h"

static const Registered<CameraShutter> registered;
static const Sample<CameraShutter> sample([](auto& shutter) { shutter.ShutterLeft->FillAmount = shutter.ShutterRight->FillAmount = 0.3f; });

void CameraShutter::DoShut(std::function<void()> closeCallback, std::function<void()> completeCallback) {
  Tween sequence = Tween::Sequence(this);
  Move(sequence, 0, ShutterValue, CloseSpeed);
  if (closeCallback) sequence.Insert(CloseSpeed + HoldTime, std::move(closeCallback));
  Move(sequence, CloseSpeed + HoldTime, 0, OpenSpeed);
  sequence.OnComplete(std::move(completeCallback));
}

void CameraShutter::Move(Tween& sequence, float at, float part, float seconds) {
  for (const Ref<Image>& half : {ShutterLeft, ShutterRight}) {
    const auto read = [half] { return half->FillAmount; };
    const auto write = [half](float amount) { half->FillAmount = amount; };
    sequence.Insert(at, Tween::To(half.Get(), read, write, part, seconds));
  }
}
