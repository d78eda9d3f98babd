#pragma once
#include <optional>

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "events/leaderboards/LeaderboardService.h"
#include "ui/animations/AnimationProfile.h"
#include "ui/lists/ElementListAdapter.h"

// One player's place.
class LeaderboardsElementViewModel : public UICollectionViewModel {
 public:
  int Rank = 0, Score = 0;
  std::string Name;
  bool isPlayer = false;

  void OnClickObject();
};

class LeaderboardsElementView : public UICollectionView<LeaderboardsElementViewModel> {
 public:
  Ref<::Text> rank, profileName, points;
  Ref<Image> rankIcon;
  Ref<Object> playerBG;  // behind the player's own row
  struct Fields : ViewFields<&LeaderboardsElementView::rank, &LeaderboardsElementView::profileName, &LeaderboardsElementView::points,
                             &LeaderboardsElementView::rankIcon, &LeaderboardsElementView::playerBG> {};
  void OnClickObject() { ViewModel().OnClickObject(); }
  struct Methods : MethodList<&LeaderboardsElementView::OnClickObject> {};

  void ShowItem() override;
};

// Keeps one row in sight: a copy of it stops at the window's edge when the row itself moves on.
class LeaderboardsListAdapter : public ElementListAdapter<LeaderboardsElementView> {
 public:
  bool ClampObjectWithinView(int index);  // false while that row can't be seen
  void OnLateFrame() override;

 private:
  void KeepInSight();

  int focusIdx_ = -1;
  Ref<Object> objToFollow_, objOnTop_;
};

// What all three screens know of the leaderboard.
class LeaderboardsStartViewModel : public BaseViewModel {
 public:
  static constexpr int Shown = 1;

  std::optional<Pellida::Leaderboards::LeaderboardsData> LeaderboardsData;  // none while there is none
  std::vector<Pellida::Leaderboards::LeaderboardPlayerData> LeaderboardPlayerData;
  std::string TimeRemaining() const;

  void OnViewShowing() override;
  void OnViewUpdate() override;
  void OnPressStartButton();
};

class LeaderboardsViewModel : public LeaderboardsStartViewModel {
 public:
  static constexpr int PlayersId = 11;

  LeaderboardsListAdapter::Items LeaderboardElementList;
  int PlayerIndex = 0;

  void OnViewShowing() override;
  void OnPressTargetGoal();
  void OnPressBackButton();

 private:
  void CreateRewardList();
};

class LeaderboardsRewardViewModel : public LeaderboardsViewModel {
 public:
  void OnPressClaimButton();
};

// Announces the leaderboard.
class LeaderboardsStartView : public UIView<LeaderboardsStartViewModel> {
 public:
  Ref<Button> btnStart;
  Ref<::Text> fillText, timeLeftTxt, titleText;
  Ref<AnimationProfile> animationProfile;
  struct Fields : ViewFields<&LeaderboardsStartView::btnStart, &LeaderboardsStartView::fillText, &LeaderboardsStartView::timeLeftTxt,
                             &LeaderboardsStartView::titleText, &LeaderboardsStartView::animationProfile> {};

  void FinishInit() override;
};

// Who has which place.
class LeaderboardsView : public UIView<LeaderboardsViewModel> {
 public:
  Ref<Button> btnBack;
  Ref<Toggle> btnTargetGoal;
  Ref<::RectTransform> fillImage;
  Ref<::Text> fillText, timeLeftTxt, titleText, descText;
  Ref<LeaderboardsListAdapter> LeaderboardAdapter;
  Ref<AnimationProfile> animationProfile;
  struct Fields : ViewFields<&LeaderboardsView::btnBack, &LeaderboardsView::btnTargetGoal, &LeaderboardsView::fillImage,
                             &LeaderboardsView::fillText, &LeaderboardsView::timeLeftTxt, &LeaderboardsView::titleText,
                             &LeaderboardsView::descText, &LeaderboardsView::LeaderboardAdapter, &LeaderboardsView::animationProfile> {};

  void FinishInit() override;

 private:
  void UpdateProgress();
};

// What the player gets for her place.
class LeaderboardsRewardView : public UIView<LeaderboardsRewardViewModel> {
 public:
  Ref<Button> claimButton;
  Ref<::Text> titleText;
  Ref<LeaderboardsListAdapter> LeaderboardAdapter;
  Ref<AnimationProfile> animationProfile;
  struct Fields : ViewFields<&LeaderboardsRewardView::claimButton, &LeaderboardsRewardView::titleText,
                             &LeaderboardsRewardView::LeaderboardAdapter, &LeaderboardsRewardView::animationProfile> {};

  void FinishInit() override;
};
