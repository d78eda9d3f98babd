#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/RawImage.h"
#include "events/book/BookOfTreasureService.h"
#include "startup/Entrance.h"
#include "ui/lists/ElementListAdapter.h"

using Pellida::BookOfTreasureEvent::BookOfTreasureService;

// What every screen of a book knows.
class BookScreenModel : public BaseViewModel {
 public:
  BookOfTreasureService::Book BOT;

  void Init(BookOfTreasureService::Book book) { BOT = std::move(book), OnPropertyChanged<&BookScreenModel::BOT>(); }
  std::string TimeLeft() const;
  void OpenCover() const;

  // Between two chapters: in percent, and "32/60". Full once all are reached.
  float Progress() const;
  std::string ProgressText() const;
  void ShowNextReward(const Ref<Image>& image) const;  // or the last one still
};

class BookOfTreasureInfoViewModel : public BookScreenModel {
 public:
  void OnPressStartButton();
};

// The cover.
class BookOfTreasureInfoView : public UIView<BookOfTreasureInfoViewModel> {
 public:
  static constexpr UILayer Layer = UILayer::Top;

  Ref<::Text> TitleText, TimerText;
  Ref<RawImage> Cover;
  Ref<Button> startButton;
  struct Fields : ViewFields<&BookOfTreasureInfoView::TitleText, &BookOfTreasureInfoView::TimerText, &BookOfTreasureInfoView::Cover,
                             &BookOfTreasureInfoView::startButton> {};

  void FinishInit() override;
  void OnGameUpdate() override;
};

class BookOfTreasureElementViewModel : public UICollectionViewModel {
 public:
  BookOfTreasureElementViewModel(BookOfTreasureService::Book book, const BookOfTreasureContent& content, bool isOwned);

  const BookOfTreasureService::Book BOT;
  const BookOfTreasureContent BOTC;
  const int Level;
  const std::string RewardName;  // how many, of what is counted
  const bool IsOwned, IsLocked;  // claimed; not reached yet

  void OnBtnClicked() const;
};

// A chapter, with the ribbon that leads to the one before it.
class BookOfTreasureElementView : public UICollectionView<BookOfTreasureElementViewModel> {
 public:
  Ref<Button> RewardButton;
  Ref<Image> lineImage, Disc, RewardIcon;
  Color lockedColor, unlockedColor;
  Ref<::Text> levelText, rewardText;
  Ref<Object> lockedObj;
  std::vector<Ref<Object>> unlockedObj;
  struct Fields : ViewFields<&BookOfTreasureElementView::RewardButton, &BookOfTreasureElementView::lineImage,
                             &BookOfTreasureElementView::Disc, &BookOfTreasureElementView::RewardIcon,
                             &BookOfTreasureElementView::lockedColor, &BookOfTreasureElementView::unlockedColor,
                             &BookOfTreasureElementView::levelText, &BookOfTreasureElementView::rewardText,
                             &BookOfTreasureElementView::lockedObj, &BookOfTreasureElementView::unlockedObj> {};

  void ShowItem() override;
};

class BookOfTreasureListAdapter : public ElementListAdapter<BookOfTreasureElementView> {};

class BookOfTreasureViewModel : public BookScreenModel {
 public:
  BookOfTreasureListAdapter::Items ElementList;  // the last chapter first
  int Level = 1;                                 // the highest that is claimed

  void Init(BookOfTreasureService::Book book);
  void OnPressBackButton();
};

// The book, open where the player has got to.
class BookOfTreasureView : public UIView<BookOfTreasureViewModel>, public IStage {
 public:
  static constexpr UILayer Layer = UILayer::Overlay;

  Ref<::Text> TimerText, TitleText, ProgresssText;
  Ref<ProgressBar> ProgresssBar;
  Ref<Button> backButton, infoButton;
  Ref<Image> NextReward;
  Ref<BookOfTreasureListAdapter> BookOfTreasureAdapter;
  struct Fields : ViewFields<&BookOfTreasureView::TimerText, &BookOfTreasureView::TitleText, &BookOfTreasureView::ProgresssText,
                             &BookOfTreasureView::ProgresssBar, &BookOfTreasureView::backButton, &BookOfTreasureView::infoButton,
                             &BookOfTreasureView::NextReward, &BookOfTreasureView::BookOfTreasureAdapter> {};

  void FinishInit() override;
  void OnGameUpdate() override;

 private:
  void ShowBook();
};
