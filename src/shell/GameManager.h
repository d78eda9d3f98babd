#pragma once
#include <atomic>
#include <chrono>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Log.h"
#include "base/OrderedMap.h"
#include "core/diagnostics/DebugLog.h"
#include "data/localization/LanguageInfo.h"
#include "rewards/CurrencyType.h"
#include "rewards/RewardType.h"
#include "rewards/TransactionPlace.h"
#include "shell/BaseManager.h"
#include "shell/GameSettings.h"
#include "shell/TimeManager.h"

class BaseView;

struct SpendOptions {
  bool checkOnly = false;         // whether the player could pay, and nothing else
  bool canShowNotEnough = true;
  std::string meta;               // for the statistics
};

// The root of the game: it sets the program up, opens the first screen, and is where every feature goes to for the
// one-second tick, delays, what happens at a pause, the player's device id and the debug flags.
class GameManager : public BaseManager<GameManager>, public GameSettings {
 public:
  // Flags of a build. Workers read them too.
  inline static std::atomic<bool>& DebugMode = DebugLog::IsOn;
  inline static std::atomic<bool> CheatMode = false, UseDevelopmentAppDb = false;
  bool UnlockAllCareer = false, PlayResultAnimationEveryTime = false;  // only the workbench sets them
  struct Fields : FieldList<&GameManager::UnlockAllCareer, &GameManager::PlayResultAnimationEveryTime> {};

  // What a player sees first. Called each time the game begins, after a restart too.
  inline static std::function<void()> OpenFirstScreen;

  // Every second of real time, and once inside this call, for as long as the owner lives.
  void AddOnGameTick(Mortal* owner, std::function<void()> callBack);
  // The same for a method, which can be taken off again: AddOnGameTick<&DynamicButton::ShowTime>(this). What else its owner
  // has there goes on.
  template <auto Method, class Owner>
  void AddOnGameTick(Owner* owner) {
    Safely("the first tick", [owner] { (owner->*Method)(); });
    RemoveOnGameTick<Method>(owner);  // rows are shown again and again
    if (const auto clock = TimeManager::Instance()) clock->OnGameTimeTick.Connect<Method>(owner);
  }
  template <auto Method>
  void RemoveOnGameTick(const Mortal* owner) {
    if (const auto clock = TimeManager::Instance()) clock->OnGameTimeTick.Disconnect<Method>(owner);
  }

  void DelayFrame(int frame, std::function<void()> callBack);  // 1 or less: in the next pass
  void Delay(float seconds, std::function<void()> callBack);   // 0: inside this call

  // One action for each id; a later one takes the place of the earlier.
  void AddOnAppcationPauseAction(const std::string& id, std::function<void()> action);
  void AddOnAppcationReturnAction(const std::string& id, std::function<void()> action);

  // Written in debug mode only, from any thread.
  static void Log(std::string_view text) { DebugLog::Log(text); }
  static void LogWarning(std::string_view text) { DebugLog::LogWarning(text); }
  static void LogError(std::string_view text) { DebugLog::LogError(text); }

  // Money and goods

  using Done = std::function<void()>;
  // Pays out. The action runs once the player has seen it, or at once when there is nothing to see.
  void Give(RewardType reward, int contentId, int amount, TransactionPlace place, Done callBack = {}, bool showPopup = true);
  void Give(RewardType reward, int value, TransactionPlace place, Done callBack = {}, bool showPopup = true) {
    Give(reward, 0, value, place, std::move(callBack), showPopup);
  }
  void Give(CurrencyType reward, int value, TransactionPlace place, Done callBack = {}, bool showPopup = true);

  // Charges, or only asks whether it could; false when the player can't pay. A price of several currencies: rewards/Charge.h.
  bool SpendCurrency(RewardType type, int amount, int contentId, TransactionPlace place, const SpendOptions& options = {});
  bool SpendCurrency(CurrencyType type, int amount, TransactionPlace place, const SpendOptions& options = {});
  static std::int64_t MaxTicket();  // that can be earned, as the remote settings say; 0 while they aren't known

  // The language that the game speaks. Its texts are downloaded when they aren't here yet. If they can't be had, it speaks as before, and
  // onMissed runs once the player has read so.
  using LanguageInfo = Tovani::KIV::Localization::LanguageInfo;
  using DownloadState = std::function<void(std::int64_t received, std::int64_t total)>;
  void SetLanguageDB(const LanguageInfo& languageInfo, DownloadState downloadState, Done onCompleted, Done onMissed = nullptr);
  void SetupLanguageDB(const LanguageInfo& languageInfo, const std::string& dbPath);
  bool TrySetupLanguageDB(const LanguageInfo& languageInfo, const std::string& dbPath);
  void ShowServerDown(Done onClosed);
  // The catalogue or the texts, by their path on the content server, from where this build gets its files.
  static void LoadDatabase(const std::string& name, const DownloadState& downloadState, const std::function<void(bool isHere)>& done);

  static std::string DatabaseVersion();  // of the catalogue and the texts that this build uses

  // A small sign while the server is slow to answer.
  void ShowUnstableNetworkIcon(BaseView* parent = nullptr);
  void HideUnstableNetworkIcon();
  bool IsShowingUnstableNetworkIcon() const;

  // How long something took, for the debug logs.
  void StartWatch();
  void StopWatch(std::string_view tag);

  std::string UDID();  // the device's id, made once and kept for all later runs

  // Everything from the beginning, in the same process: after a sign-in, a log-out or a change of language.
  void Restart();
  void FollowOtherGame();  // the same, for a player who has gone on elsewhere

  void ConnectScreens();  // to what the player is told: the messages below, and when the server fails
  void AddToMessageList(std::string message) { messageList_.push_back(std::move(message)); }  // shown one a second

  void OnCreated() override;
  void OnStart() override;
  void OnFrame() override;
  void OnPaused(bool paused) override;
  void OnQuit() override;

 private:
  void StartGame();
  void OpenLogs();
  static void SavePlayer();
  static void HandleLog(LogType type, std::string_view text);
  void OnGameUpdate();
  void ConnectNetworkPopups();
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
  std::optional<std::chrono::steady_clock::time_point> watch_;
  bool hasTriggeredStartGame_ = false;
  LogHook logHook_;
};
