#pragma once
#include "engine/ui/RawImage.h"
#include "player/UserData.h"
#include "player/screens/ProfileInfoElementView.h"
#include "ui/widgets/SliderWithText.h"

// Who another player is: one of those whose looks have won.
class ContestWinnerProfileViewModel : public BaseViewModel {
 public:
  void Init(std::shared_ptr<UserData> winner) { winner_ = std::move(winner); }
  const std::shared_ptr<UserData>& WinnerUserData() const { return winner_; }

 private:
  std::shared_ptr<UserData> winner_;
};

class ContestWinnerProfileView : public UIView<ContestWinnerProfileViewModel> {
 public:
  static constexpr UILayer Layer = UILayer::Top;

  Ref<RawImage> PlayerIcon;
  Ref<Object> PlayerDefaultIcon;
  Ref<::Text> DisplayName, LevelText;
  Ref<SliderWithText> LevelBar;
  Ref<ProfileInfoRows> ProfileInfoList;
  Ref<Button> CloseBtn;
  struct Fields : ViewFields<&ContestWinnerProfileView::PlayerIcon, &ContestWinnerProfileView::PlayerDefaultIcon,
                             &ContestWinnerProfileView::DisplayName, &ContestWinnerProfileView::LevelText,
                             &ContestWinnerProfileView::LevelBar, &ContestWinnerProfileView::ProfileInfoList,
                             &ContestWinnerProfileView::CloseBtn> {};

  void FinishInit() override;
};
