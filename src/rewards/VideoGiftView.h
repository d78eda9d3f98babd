#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/BaseView.h"

// Gems for watching a film, a few times a day.
class VideoGiftViewModel : public BaseViewModel {
 public:
  void Refresh();  // when its screen is looked at again, and after each film
  bool IsThere() const { return isThere_; }
  bool CanWatch() const;
  std::string Text() const;  // "3 / 5" left, or the time until there are more, and then that they are there

  void OnBtnClicked();

 private:
  static void Give();

  bool isThere_ = false, isCountingDown_ = false;
};

// A part of the lobby.
class VideoGiftView : public UIView<VideoGiftViewModel> {
 public:
  Ref<Button> VideoGiftBtn;
  Ref<::Text> VideoGiftBtnText;
  struct Fields : ViewFields<&VideoGiftView::VideoGiftBtn, &VideoGiftView::VideoGiftBtnText> {};

  void FinishInit() override;
  void OnGameUpdate() override;
};
