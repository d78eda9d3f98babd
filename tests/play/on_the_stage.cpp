#include <gtest/gtest.h>

#include <mutex>
#include <set>

#include "base/Log.h"
#include "shell/ServiceManager.h"
#include "startup/StartViewModel.h"
#include "support/CustomerService.h"
#include "support/StageView.h"
#include "support/stage/ColorSwap_edits.h"
#include "tests/play/Person.h"
#include "ui/UIViewController.h"

namespace {

// What callbacks have thrown since it was made.
class Failures {
 public:
  std::string All() {
    const std::scoped_lock lock(mutex_);
    return all_;
  }

 private:
  std::mutex mutex_;
  std::string all_;
  LogHook log_{[this](LogType type, std::string_view text) {
    const std::scoped_lock lock(mutex_);
    if (type == LogType::Exception && !text.starts_with("keeping a secret")) all_.append(text).append("\n");
  }};
};

}  // namespace

// A developer tries one thing after the other, in the gallery.
TEST(Evening, OnTheStage) {
  Person eve;
  StartViewModel::OpenGame = [] {
    UIViewController::Instance().LoadView<GalleryView>([](auto&, auto& gallery) { gallery.SetShown("StageView"); });
  };
  Failures failures;
  eve.Tap("Play as a guest");
  eve.WaitFor("Camera: next screen");
  StartViewModel::OpenGame = nullptr;
  std::set<std::string> letters;
  Service<CustomerService>()->ShowEmailComposer = [&](const SupportMail& mail) { letters.insert(mail.Subject); };

  const auto stage = Engine::Instance().Scene().GetInChildren<StageView>();
  ASSERT_TRUE(stage);
  for (int i = 0; i < stage->List->Data.Count(); ++i) {
    const std::string name = stage->List->Data[i]->Name;
    for (int drags = 0; drags < 5 && !eve.Sees(name); ++drags) eve.LookFurther();
    for (int taps = name.ends_with("next screen") ? 8 : 1; taps > 0; --taps) eve.Tap(name);
    if (const auto colors = stage->Front->GetInChildren<ColorSwap_edits>()) {
      for (int slot = 1; slot < SwappedCloth::Slots; ++slot) eve.Tap("Swatch");
      colors->Owner().GetInChildren<Slider>(false)->SetValue(0.5f);
    }
    if (name == "Smooth outlines") eve.Tap("ToggleButton");
    eve.Remember("after " + name);
    EXPECT_EQ(failures.All(), "") << name;
  }
  eve.TurnHer();
  EXPECT_EQ(letters.size(), 6u);
  eve.Tap("BackBtn");
  eve.WaitFor("The gallery");
  EXPECT_EQ(failures.All(), "");
}
