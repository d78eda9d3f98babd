#include "console/DebugCommands.h"
#include "data/AppDataService.h"
#include "data/db/Product.h"
#include "data/sqlite/ISQLiteConnection.h"
#include "engine/files/DeviceLocale.h"
#include "engine/loop/Routine.h"
#include "player/UserPreferenceService.h"
#include "shell/GameManager.h"
#include "startup/TutorialPopupView.h"
#include "ui/UIViewController.h"
#include "ui/widgets/UILock.h"

namespace {

constexpr auto SlideOut = DebugViewModel::Then::SlideOut;

template <auto Flag>
void AddGameSwitch(DebugViewModel& console, const std::string& text) {
  const auto write = [](bool isOn) {
    std::invoke(Flag, *GameManager::Instance()) = isOn;
    GameManager::Instance()->OnPropertyChanged<Flag>();
  };
  console.AddSwitch(text, [] { return std::invoke(Flag, *GameManager::Instance()); }, write);
}

// A part in each frame, so that the game goes on meanwhile.
Routine GiveProducts(std::vector<int> ids) {
  constexpr std::size_t AFrame = 100;
  for (std::size_t i = 0; i < ids.size(); i += AFrame) {
    const std::vector<int> some(ids.begin() + std::ptrdiff_t(i), ids.begin() + std::ptrdiff_t(std::min(i + AFrame, ids.size())));
    LogInfo(Format("from {0}  count {1}\n{2}", i, some.size(), Joined(some, ",")));
    Service<UserDataService>()->AddToOwnedItem(some);
    co_await NextFrame();
  }
}

void UnlockAllProducts() {
  std::vector<int> ids;
  for (const auto& product : Service<AppDataService>()->GetProductsE().ToList()) ids.push_back(product->ProductId);
  GameManager::Instance()->StartRoutine(GiveProducts(std::move(ids)));
}

void ToggleLocks() {
  Service<UserPreferenceService>()->SetBool(UserPreferenceTag::CanFeatureLock, !UILock::AreLocksOn());
  GameManager::Instance()->Restart();
}

void AddLogCommands(DebugViewModel& console) {
  const auto toggle = [&console](Button& pressed, const std::string&) {
    console.SetTrackingLog(!console.IsTrackingLog());
    pressed.SetLabel(console.IsTrackingLog() ? "Stop Log" : "Start Log");
  };
  console.AddButton("Clear Log", [&console] { console.ClearLogs(); });
  console.AddButton("Stop Log", toggle, false);
}

}  // namespace

void AddProgramCommands(DebugViewModel& console) {
  const auto showDebugUI = [&console](bool isShown) {
    GameManager::Instance()->ShowDebugUI = isShown;
    console.SetShowDebugUI(isShown);
  };
  console.AddSwitch("Show Debug UI: ", [&console] { return console.ShowDebugUI(); }, showDebugUI, SlideOut);
  console.AddButton("Log Exception", [] { throw std::runtime_error("Exception Test"); });
  AddGameSwitch<&GameManager::PlayResultAnimationEveryTime>(console, "Play result animation everytime: ");
  console.AddButton("Show owned product count", [] { LogInfo(ToText(Player().OwenedProducts.size())); });
  console.AddButton("Show video", [] { UIViewController::Instance().LoadView<TutorialPopupView>(); }, SlideOut);
  console.AddButton("Unlock all products", UnlockAllProducts);
  AddGameSwitch<&GameManager::UnlockAllCareer>(console, "Unlock all careers: ");
  const auto setRequest = [](int id) { Service<UserDataService>()->UpdateCurrentRequestId(id); };
  console.AddButton("Set Current Client Request Id", [=, &console] { console.AskFor(setRequest); });
  const auto setUsed = [](int id) { Service<UserDataService>()->SetToUsedProduct({id}); };
  console.AddButton("Cheat Set Product Id Used", [&console, setUsed] { console.AskFor(setUsed); });
  console.AddButton(Format("Toggle All feature Lock: {0}", UILock::AreLocksOn()), ToggleLocks);
  console.AddSwitch("Toggle Cheat: ", [] { return GameManager::CheatMode.load(); }, [](bool isOn) { GameManager::CheatMode = isOn; });
  AddLogCommands(console);
  console.AddButton("System Language", [] { LogInfo(ToText(DeviceLanguage())); });
  console.AddButton("Send msg", [] {});
}
