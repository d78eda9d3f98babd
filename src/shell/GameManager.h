#pragma once
#include <atomic>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Log.h"
#include "base/OrderedMap.h"
#include "shell/BaseManager.h"

// The root of the game: it sets the program up, opens the first screen, and is where every feature goes to for the
// one-second tick, delays, what happens at a pause, the player's device id and the debug flags.
class GameManager : public BaseManager<GameManager> {
 public:
  // Flags of a build. Workers read them too.
  inline static std::atomic<bool> DebugMode = false, CheatMode = false, UseDevelopmentAppDb = false;
  bool DisableOnlineChallenge = false, ShowDebugUI = true, UnlockAllCareer = false, PlayResultAnimationEveryTime = false;
  bool DebugSQLite = false, HookLogs = false, EnableTransactionLogs = true;
  bool Activiate = true;  // whether the game starts by itself
  int NetworkTimeOut = 18;  // seconds
  struct Fields : FieldList<&GameManager::DisableOnlineChallenge, &GameManager::ShowDebugUI, &GameManager::UnlockAllCareer,
                            &GameManager::PlayResultAnimationEveryTime, &GameManager::DebugSQLite, &GameManager::HookLogs,
                            &GameManager::EnableTransactionLogs, &GameManager::Activiate, &GameManager::NetworkTimeOut> {};

  // Every second of real time, and once inside this call.
  void AddOnGameTick(Mortal* owner, std::function<void()> callBack);
  void RemoveOnGameTick(const Mortal* owner);
  void AddGameManagerTimeTick();  // its own; the clock asks for it when it is made

  void DelayFrame(int frame, std::function<void()> callBack);  // 1 or less: in the next pass
  void Delay(float seconds, std::function<void()> callBack);   // 0: inside this call

  // One action for each id; a later one takes the place of the earlier.
  void AddOnAppcationPauseAction(const std::string& id, std::function<void()> action);
  void AddOnAppcationReturnAction(const std::string& id, std::function<void()> action);

  // Written in debug mode only, from any thread.
  static void Log(std::string_view text);
  static void LogWarning(std::string_view text);
  static void LogError(std::string_view text);

  std::string UDID();  // the device's id, made once and kept for all later runs

  // Everything from the beginning, in the same process: after a sign-in, a log-out or a change of language.
  void Restart();

  void AddToMessageList(std::string message) { messageList_.push_back(std::move(message)); }  // shown one a second

  void OnCreated() override;
  void OnStart() override;
  void OnFrame() override;
  void OnPaused(bool paused) override;
  void OnQuit() override;

 private:
  void RegisterLayers();
  void StartGame();
  void OpenLogs();
  void HandleLog(LogType type, std::string_view text);
  void OnGameUpdate();
  Routine CountFrames();
  void PassFrameDelays();
  static void Run(const OrderedMap<std::string, std::function<void()>>& actions);

  struct SkipFrameValues {
    int frame;
    std::function<void()> callBack;
  };
  std::vector<std::shared_ptr<SkipFrameValues>> skipFrameAction_;
  OrderedMap<std::string, std::function<void()>> pauseActions_, returnActions_;
  std::vector<std::string> messageList_;
  std::string udid_;
  bool hasTriggeredStartGame_ = false;
  LogHook logHook_;
};
