#pragma once
#include <functional>
#include <memory>

#include "core/NotifyProperty.h"
#include "ui/Chain.h"

class BaseView;
class GlobalNamingText;
class LocalizationService;
class Object;
class UserDataService;

// The state and the logic of a screen, without any widget. It is made and kept by its view.
class BaseViewModel : public NotifyPropertyBase {
 public:
  Ref<BaseView> View;
  Chain<> OnClosed;  // the view is gone

  virtual void OnViewShowing() {}  // right after it was made
  virtual void OnViewShowed() {}   // before the first frame, initialised
  virtual void OnViewUpdate();     // every second
  void Close() override;           // and the view, and its own overlay; screens are closed through UIViewController::CloseView

  // The overlay that says "loading". When it stays longer than so many seconds, the action runs, and again every second.
  void SetLoadingTimeOut(int timeoutSecond, std::function<void()> timeOutAction);
  void ShowLoadingIcon(Object* parent = nullptr);
  void CloseLoadingIcon();
  bool IsLoading() const { return isLoading_; }
  int LoadingTimeTick() const { return loadingTimeTick_; }

  void ShowIAPFailPopup();

  // As they stand in the registry now; a service is none until the start of the game has put it in.
  static std::shared_ptr<::UserDataService> UserDataService();
  static std::shared_ptr<::LocalizationService> LocalizationService();
  static std::shared_ptr<const ::GlobalNamingText> GlobalNamingText();  // GlobalNamingText()->Brand()

 private:
  void LeaveLoadingIcon();

  int loadingTimeTick_ = 0, loadingTimeOut_ = 0;
  std::function<void()> loadingTimeOutAction_;
  bool isLoading_ = false;
};
