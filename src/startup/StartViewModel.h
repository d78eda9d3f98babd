#pragma once
#include "core/threading/TaskLoader.h"
#include "ui/BaseViewModel.h"
#include "ui/PopupView.h"

class UserData;

// All that has to happen between the sign-in and the game: a table of tasks, each of which says itself when it is done.
class StartViewModel : public BaseViewModel {
 public:
  void Init(std::string userId);  // as whom the player has signed in; nothing starts without it
  bool IsSignedIn() const { return isSignedIn_; }

  const OrderedMap<std::string, LoadObject>& LoadTaskDic() const { return loadTaskDic_; }
  const std::string& LoadingImagePath() const { return loadingImagePath_; }

  void EnterGame();     // each task is done
  void OnGameLoaded();  // the game begins
  inline static std::function<void()> OpenGame;  // the top bar with all that follows; the gallery takes its place

  void OnViewShowing() override;
  void OnViewUpdate() override;

 private:
  struct Problem {
    std::string title, body, button;
    std::function<void()> action;
  };

  template <auto Body> void Add(std::string name, int id, int weight, std::vector<std::string> dependOn);
  static void Finish(const TaskLoader& loader, std::string name, std::string_view funnel = "");

  void GetTimeAction(const TaskLoader& loader);
  void GetToken(const TaskLoader& loader);
  void GetConfigFile(const TaskLoader& loader);
  void DownloadAppDB(const TaskLoader& loader);
  void DownloadLanguageDB(const TaskLoader& loader);
  void CopyInitialBundle(const TaskLoader& loader);
  void DecompressInitialBundle(const TaskLoader& loader);
  void DeleteInitialZip(const TaskLoader& loader);
  void PreLoadOzu(const TaskLoader& loader);
  static void LoadFirstPackages(const TaskLoader& loader, const std::vector<std::string>& names);
  void UserLogIn(const TaskLoader& loader);
  void SetPlayer(const TaskLoader& loader, const std::shared_ptr<UserData>& data);

  // Opens the game's database on a worker. On the main thread afterwards: whether it is in its place.
  static void SetupDB(const std::string& name, std::function<void(bool)> onReady);

  // The player has to do something about it. One problem stands on the screen at a time, until its button is tapped.
  void Report(Problem problem);
  void ShowProblem();
  void ReportFailure(std::string title, std::string body, std::string button);  // unless it is the disk that is full
  void ShowNoNetworkPopup();
  void ShowServerDownPopup();
  void ShowOutdatedPopup();
  void StartAgain();

  OrderedMap<std::string, LoadObject> loadTaskDic_;
  std::string loadingImagePath_;
  bool isSignedIn_ = false;
  std::string userId_;
  bool needDownloadAppDB_ = false;
  std::optional<Problem> problem_;
  bool isWaitingForToken_ = false;
  int tokenRequests_ = 0, secondsWithoutToken_ = 0, seconds_ = 0;
};
