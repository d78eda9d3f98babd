#pragma once
#include "engine/ui/InputField.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Toggle.h"
#include "inbox/InBoxElementView.h"
#include "player/UserData.h"
#include "player/screens/ProfileInfoElementView.h"
#include "player/screens/ProfileResultElementView.h"
#include "startup/BubbleText.h"
#include "startup/IndicatorView.h"
#include "ui/widgets/SliderWithText.h"

enum class ProfileResultTag { ALL, Fashion, Makeup, Top10 };

// Who the player is: the name, what was achieved, the messages, and the looks entered so far.
class ProfileViewModel : public BaseViewModel {
 public:
  const ProfileInfoListAdapter::Items& ProfileInfoVMList() const { return statistics_; }
  const InboxElementAdapter::Items& InBoxVMList() const { return messages_; }  // the newest first
  int UnreadCount() const;
  const ProfileResultGridAdapter::Items& ProfileResultVMList() const { return results_; }  // the newest first
  std::string NoEntriesText() const;  // why there are none; empty when there are some
  std::string DisplayName() const;
  bool HighlightProfileSnapshot() const { return highlightSnapshot_; }  // for lessons, which no screen gives now
  bool HighlightProfileEditName() const { return highlightName_; }
  void SetHighlightProfileSnapshot(bool on) { highlightSnapshot_ = on, OnPropertyChanged<&ProfileViewModel::HighlightProfileSnapshot>(); }
  void SetHighlightProfileEditName(bool on) { highlightName_ = on, OnPropertyChanged<&ProfileViewModel::HighlightProfileEditName>(); }

  void UpdateInBoxList();
  void UpdateStatistics();  // a result that was opened from here counts, too
  void ShowResults(ProfileResultTag tag);
  void Rename(std::string name);  // without its blanks; an empty one changes nothing

  void OnViewShowed() override;

 private:
  void TellRenamed(bool isAccepted);

  ProfileInfoListAdapter::Items statistics_;
  InboxElementAdapter::Items messages_;
  ProfileResultGridAdapter::Items results_;
  ProfileResultTag shown_ = ProfileResultTag::ALL;
  bool highlightSnapshot_ = false, highlightName_ = false;
};

class ProfileView : public UIView<ProfileViewModel>, public ISingletonView {
 public:
  Ref<Toggle> ProfileToggle, InBoxToggle, ProfileResultToggle;
  Ref<Object> ProfileContainer, InBoxContainer, ProfileResultContainer;

  Ref<RawImage> PlayerIcon;
  Ref<Object> PlayerDefaultIcon;
  Ref<Button> EditIconBtn, EditNameBtn, StyleLookBtn, LevelBtn;
  Ref<BubbleText> SnapShotBubbleText, EditNameBubbleText;
  Ref<InputField> EditNameInputField;
  Ref<::Text> LevelText;
  Ref<SliderWithText> LevelBar;
  Ref<ProfileInfoListAdapter> ProfileInfoList;  // on a card as high as its lines

  Ref<InboxElementAdapter> InBoxListAdapter;
  Ref<IndicatorView> InBoxIndicator;

  Ref<ProfileResultGridAdapter> ProfileResultList;
  Ref<::Text> NoEntriesText;
  Ref<Toggle> ResultAllToggle, ResultFashionTogggle, ResultMakeupTogggle, ResultTop10Togggle;

  struct Fields : ViewFields<&ProfileView::ProfileToggle, &ProfileView::InBoxToggle, &ProfileView::ProfileResultToggle,
                             &ProfileView::ProfileContainer, &ProfileView::InBoxContainer, &ProfileView::ProfileResultContainer,
                             &ProfileView::PlayerIcon, &ProfileView::PlayerDefaultIcon, &ProfileView::EditIconBtn,
                             &ProfileView::EditNameBtn, &ProfileView::StyleLookBtn, &ProfileView::LevelBtn,
                             &ProfileView::SnapShotBubbleText, &ProfileView::EditNameBubbleText,
                             &ProfileView::EditNameInputField, &ProfileView::LevelText, &ProfileView::LevelBar,
                             &ProfileView::ProfileInfoList, &ProfileView::InBoxListAdapter, &ProfileView::InBoxIndicator,
                             &ProfileView::ProfileResultList, &ProfileView::NoEntriesText, &ProfileView::ResultAllToggle,
                             &ProfileView::ResultFashionTogggle, &ProfileView::ResultMakeupTogggle,
                             &ProfileView::ResultTop10Togggle> {};

  void FinishInit() override;
  void RefreshPlayerIcon();

 private:
  template <auto Tab> void BindTab(const Ref<Object>& container);
  template <auto Filter> void BindFilter(ProfileResultTag tag);
  template <auto Button> void BindButton(std::function<void()> action);
  void ShowPlayer();
  void ShowLevel();
  static void Dress();
  void BindName();
  template <auto Highlight> void BindBubble(const Ref<Button>& button, const Ref<BubbleText>& bubble);
};
