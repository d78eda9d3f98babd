#pragma once
#include <functional>
#include <string>
#include <vector>

#include "ui/widgets/DynamicButton.h"

class ContestView;

// What a feature advertises in the lobby, said beside its own screen, so that the lobby need not know it. Runs each time a lobby is made;
// there the feature follows what its button hangs on, for as long as the lobby lives:
//   static const LobbyButtons buttons([](ContestView& lobby) {
//     const auto wheel = Service<SpinWheelService>().Get();  // none where a test opens a bare lobby
//     if (wheel) lobby.Follow<&SpinWheelService::IsEnable>(*wheel, [&lobby](bool isOn) {
//       if (isOn) lobby.AddDynamicButton("wheel", "umbrella", [] { UIViewController::Instance().LoadView<DailyWheelView>(); });
//     });
//   });
class LobbyButtons {
 public:
  explicit LobbyButtons(void (*add)(ContestView& lobby)) { All().push_back(add); }
  static void AddTo(ContestView& lobby);
  // What shows itself once on each new day waits until she is in the lobby and has closed everything else.
  static void ShowOnceADay(ContestView& lobby, const std::string& uid, std::function<void()> open);

 private:
  static std::vector<void (*)(ContestView&)>& All() {
    static std::vector<void (*)(ContestView&)> all;
    return all;
  }
};
