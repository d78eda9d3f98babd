#include "support/GestureTest.h"

#include "base/Format.h"
#include "core/extensions/FingerRecognizer.h"
#include "core/extensions/GestureEventListener.h"
#include "core/extensions/GestureForwardEvents.h"
#include "core/extensions/HoldPressRecognizer.h"
#include "engine/input/Gestures.h"
#include "engine/ui/LayoutType.h"
#include "ui/After.h"
#include "ui/Sample.h"

static const Registered<FingerRecognizer> registeredFingers;
static const Registered<HoldPressRecognizer> registeredHold;
static const Registered<GestureEventListener> registeredListener;
static const Registered<GestureForwardEvents> registeredForwarder;
static const Registered<GestureTest> registered;
static const Sample<GestureTest> sample([](auto& test) {
  After(&test, 0.1f, [&test] { Tap(*test.Card), Drag(*test.Card, {200, 100}, 6); });
});

void GestureTest::OnStart() {
  using Listener = GestureEventListener;
  Listener& listener = Listener::Get(*Ear);
  const std::pair<Listener::Callback Listener::*, const char*> heard[] = {
      {&Listener::onFingerDown, "down"},   {&Listener::onFingerUp, "up"},       {&Listener::onFingerTap, "tap"},
      {&Listener::onFingerDrag, "drag"},   {&Listener::onFingerPinch, "pinch"}, {&Listener::onFingerTwist, "twist"},
      {&Listener::onFingerHoldPress, "hold"}};
  for (const auto& [callback, word] : heard) listener.*callback = [this, word = std::string(word)](Object&) { Say(word); };
}

void GestureTest::Say(const std::string& word) {
  std::string text = Said->Value;
  if (word == last_) text.erase(text.rfind(last_));
  times_ = word == last_ ? times_ + 1 : 1;
  last_ = word;
  Said->SetText(text + word + (times_ > 1 ? Format(" x{0}  ", times_) : "  "));
}
