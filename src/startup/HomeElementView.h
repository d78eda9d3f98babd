#pragma once
#include "engine/ui/RawImage.h"
#include "messages/ContestEntityInfo.h"
#include "startup/BubbleText.h"
#include "ui/lists/FeedListAdapter.h"
#include "ui/lists/PageListAdapter.h"
#include "ui/widgets/LoadingIconAnimation.h"

namespace Tovani::KIV::DB { class Contest; }

// One of the ten best looks of a contest.
class HomeContestResultElementViewModel : public UICollectionViewModel {
 public:
  explicit HomeContestResultElementViewModel(std::shared_ptr<ContestEntityInfo> entity) : Entity(std::move(entity)) {}
  const std::shared_ptr<ContestEntityInfo> Entity;
  const std::string& IconName() const { return Entity->image_path; }
  std::string ProfileImagePath() const;

  bool IsInFront() const { return isInFront_; }  // of those beside it
  void SetInFront(bool isInFront) { isInFront_ = isInFront, OnPropertyChanged<&HomeContestResultElementViewModel::IsInFront>(); }
  void OnBtnClicked() const;

 private:
  bool isInFront_ = false;
};

class HomeContestResultElementView : public UICollectionView<HomeContestResultElementViewModel> {
 public:
  Ref<RawImage> Icon, PlayerProfileIcon;
  Ref<Object> DefaultPlayerIcon, StyledBy;
  Ref<LoadingIconAnimation> LoadingIcon;
  Ref<::Text> UserName, ContestRank;
  Ref<Button> Btn;
  struct Fields : ViewFields<&HomeContestResultElementView::Icon, &HomeContestResultElementView::PlayerProfileIcon,
                             &HomeContestResultElementView::DefaultPlayerIcon, &HomeContestResultElementView::StyledBy,
                             &HomeContestResultElementView::LoadingIcon, &HomeContestResultElementView::UserName,
                             &HomeContestResultElementView::ContestRank, &HomeContestResultElementView::Btn> {};

  void ShowItem() override;
};

class HomeElementListAdapter : public PageListAdapter<HomeContestResultElementView> {};

// A contest that is over, with its best looks side by side.
class HomeElementViewModel : public UICollectionViewModel {
 public:
  explicit HomeElementViewModel(std::shared_ptr<Tovani::KIV::DB::Contest> contest) : Contest(std::move(contest)) {}
  const std::shared_ptr<Tovani::KIV::DB::Contest> Contest;

  const HomeElementListAdapter::Items& TopTen() const { return topTen_; }
  void GetTopTen();  // unless they are here
  void SetTopTen(const std::vector<std::shared_ptr<ContestEntityInfo>>& entries);
  void ShowPage(int page) const;

 private:
  HomeElementListAdapter::Items topTen_;
};

class HomeElementView : public UICollectionView<HomeElementViewModel> {
 public:
  Ref<Image> ContestTypeIcon;
  Ref<::Text> ContestName;
  Ref<::HomeElementListAdapter> HomeElementListAdapter;
  Ref<::RectTransform> FirstLook;
  Ref<::BubbleText> BubbleText;
  struct Fields : ViewFields<&HomeElementView::ContestTypeIcon, &HomeElementView::ContestName, &HomeElementView::HomeElementListAdapter,
                             &HomeElementView::FirstLook, &HomeElementView::BubbleText> {};

  void ShowItem() override;

 private:
  void ShowHint(bool isOn);
};

class HomeListAdapter : public FeedListAdapter<HomeElementView> {};
