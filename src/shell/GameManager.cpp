#include "shell/GameManager.h"

#include "base/Format.h"
#include "base/StackTrace.h"
#include "core/diagnostics/FileLogger.h"
#include "core/diagnostics/SystemInfo.h"
#include "data/AppDataService.h"
#include "data/DbLogExtensions.h"
#include "data/LocalizationService.h"
#include "engine/files/KeyValueStore.h"
#include "engine/loop/TaskPool.h"
#include "engine/loop/Tween.h"
#include "platform/Platform.h"
#include "player/UserDataService.h"
#include "player/UserPreferenceService.h"
#include "shell/BuildInfo.h"
#include "shell/BuildManager.h"
#include "shell/FirebaseCrashlyticsService.h"
#include "shell/ProjectPath.h"
#include "shell/ServiceManager.h"
#include "startup/Entrance.h"

void GameManager::OnCreated() {
  FileLogger::Init(FileLogger::LogRoot::CurrentDirectory, {}, "startup.log");
  FileLogger::Log("GameManager.Awake: enter");
  if (!BecomeInstance()) return;
  static_cast<GameSettings&>(*this) = BuildManager::Info().GameSettings;
  if (HookLogs) logHook_ = LogHook(HandleLog);
  DbLogExtensions::Enabled = DebugMode && !DebugSQLite;
  TaskPool::Shared().SetErrorHandler([](const std::exception& error) {
    ::LogError("<color=yellow>Scheduler unobserved exception</color>");
    ::LogError(Format("<color=cyan>{0}</color>", error.what()));
  });
  FileLogger::Log("GameManager.Awake: exit");
}

// The start

void GameManager::OnStart() {
  LogInfo("Game Manager Start!!!");
  LogInfo("Game Manager Started!!!");
  LogInfo(SystemInfo::Description());
  FileLogger::Log(Format("GameManager.Start: enter (Activiate={0})", Activiate));
  StartRoutine(CountFrames());
  At<GameMoment::SceneIsMade>::Run();
}

void GameManager::OnFrame() {
  if (Activiate && !std::exchange(hasTriggeredStartGame_, true)) StartGame();
}

void GameManager::StartGame() {
  Log("Start Game");
  BuildInfo::ClearLogs();
  if (EnableTransactionLogs || DebugMode || BuildManager::Info().IsDevelopmentEnvironment) OpenLogs();
  if (OpenFirstScreen) OpenFirstScreen();
}

void GameManager::OpenLogs() {
  const auto open = [](const char* name, int rows = 50) {
    return std::make_shared<TransactionLog>("TransactionLog", Format("{0}/{1}.dk", ProjectPath::SAVE_PATH(), name), rows);
  };
  if (DebugMode) {
    BuildInfo::DebugLog = open("DebugLog", 200);
    BuildInfo::DbLog = open("DbLog", 200);
    BuildInfo::ProfileLog = open("ProfileLog", 100);
  }
  BuildInfo::TimeLog = open("TimeLog");
  BuildInfo::PurchaseLog = open("PurchaseLog");
  BuildInfo::OldPurchaseLog = open("OldPurchaseLog");
  BuildInfo::TimeLog->Init({"state", "local_time", "unbaise_time", "unbaise_time_offset", "game_time", "elapsed_time", "current_time",
                            "server_time", "calculated"});
  BuildInfo::PurchaseLog->Init({"date", "type", "status", "amount", "balance", "quantity", "sku"});
  logHook_ = LogHook(HandleLog);
  if (const auto log = BuildInfo::DebugLog.Get()) log->LogToTransactionFile("Start Game");
}

// On the thread that logs.
void GameManager::HandleLog(LogType type, std::string_view text) {
  const auto log = BuildInfo::DebugLog.Get();
  if (type == LogType::Exception) FirebaseCrashlyticsService::LogException(std::runtime_error(std::string(text)));
  if (type != LogType::Error && !log) return;
  const std::string entry = Format("{0}\n{1}", text, StackTrace::Here().ToString());
  if (type == LogType::Error) FirebaseCrashlyticsService::Log(entry);
  if (log) log->LogToTransactionFile(Format("\n\n{0}\n{1},{2}\n======end=====\n\n", std::string(50, '='), type, entry));
}

// What waits for the end of this frame.
void GameManager::SavePlayer() {
  if (const auto player = Service<UserDataService>().Get()) player->UserData->SendChanges();
}

void GameManager::OnQuit() {
  LogInfo("OnApplication Quit");
  SavePlayer();
  Safely("closing the databases", [&] {
    Service<UserPreferenceService>()->Close();
    if (const auto catalogue = Service<AppDataService>().Get()) catalogue->Close();
    if (const auto texts = Service<LocalizationService>().Get()) texts->Close();
  });
}

void GameManager::StartWatch() {
  if (watch_) LogWarning("Stopwatch is already running");
  watch_ = std::chrono::steady_clock::now();
}

void GameManager::StopWatch(std::string_view tag) {
  if (!watch_) return;
  const std::chrono::duration<double, std::milli> passed = std::chrono::steady_clock::now() - *std::exchange(watch_, std::nullopt);
  Log(Format("{0}: {1}", tag, std::int64_t(passed.count())));
  if (const auto log = BuildInfo::ProfileLog.Get()) log->LogToTransactionFile(Format("{0},{1}ms", tag, passed.count()));
}

std::string GameManager::UDID() {
  KeyValueStore& store = KeyValueStore::Instance();
  if (udid_.empty()) udid_ = store.Get("UDID");
  if (udid_.empty()) {
    udid_ = "QZ_" + SystemInfo::DeviceUniqueIdentifier() + DateTime::Now().ToString("yyyyMMddHHmmss");
    store.Set("UDID", udid_);
    store.Save();
  }
  return udid_;
}

// The tick

void GameManager::AddOnGameTick(Mortal* owner, std::function<void()> callBack) {
  Safely("the first tick", callBack);
  if (const auto clock = TimeManager::Instance()) clock->OnGameTimeTick.Connect(owner, std::move(callBack));
}

// Delays

Routine GameManager::CountFrames() {
  while (true) {
    PassFrameDelays();
    co_await NextFrame();
  }
}

void GameManager::PassFrameDelays() {
  for (const auto& delay : std::vector(skipFrameAction_)) {  // those added meanwhile wait for the next pass
    if (delay->frame-- > 1) continue;
    Safely("a delayed action", delay->callBack);
    std::erase(skipFrameAction_, delay);
  }
}

void GameManager::DelayFrame(int frame, std::function<void()> callBack) {
  skipFrameAction_.push_back(std::make_shared<SkipFrameValues>(frame, std::move(callBack)));
}

void GameManager::Delay(float seconds, std::function<void()> callBack) {
  if (seconds == 0) return callBack();
  Tween::Run(this, seconds, [](float) {}).OnComplete([callBack] { Safely("a delayed action", callBack); });
}

// Pause and return

void GameManager::AddOnAppcationPauseAction(const std::string& id, std::function<void()> action) {
  if (pauseActions_.Contains(id)) ::LogWarning(Format("AddOnAppcationPauseAction replaced {0}", id));
  pauseActions_.Set(id, std::move(action));
}

void GameManager::AddOnAppcationReturnAction(const std::string& id, std::function<void()> action) {
  if (returnActions_.Contains(id)) ::LogWarning(Format("AddOnAppcationReturnAction replaced {0}", id));
  returnActions_.Set(id, std::move(action));
}

// Here an error ends the pass.
void GameManager::Run(const OrderedMap<std::string, std::function<void()>>& actions) {
  for (const auto& [id, action] : OrderedMap(actions)) action();
}

void GameManager::OnPaused(bool paused) {
  Log(Format("OnApplicationPause: {0}", paused));
  Platform::Instance().RewardedFilms->OnPaused(paused);
  Run(paused ? pauseActions_ : returnActions_);
}
