#include "events/book/BookOfTreasureView.h"

#include <algorithm>

#include "base/Needed.h"
#include "data/GlobalNamingText.h"
#include "events/book/SampleBook.h"
#include "rewards/RewardManager.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<BookOfTreasureInfoView> registeredInfo;
static const Registered<BookOfTreasureElementView> registeredElement;
static const Registered<BookOfTreasureListAdapter> registeredList;
static const Registered<BookOfTreasureView> registered;
static const Sample<BookOfTreasureInfoView> sampleInfo([](auto& view) { view.ViewModel().Init(SampleBook()); });
static const Sample<BookOfTreasureView> sample([](auto& view) { view.ViewModel().Init(SampleBook()); });

// What all of them show

std::string BookScreenModel::TimeLeft() const { return BOT ? UIViewController::Instance().GetTimeDisplay(BOT->TimeLeft()) : ""; }

void BookScreenModel::OpenCover() const {
  UIViewController::Instance().LoadView<BookOfTreasureInfoView>([book = BOT](auto&, auto& cover) { cover.Init(book); });
}

float BookScreenModel::Progress() const {
  const int required = Needed(BOT).CurrentLevelRequiredToken();
  return required < 0 ? 100 : 100 * float(BOT->DisplayUserToken()) / float(required);
}

std::string BookScreenModel::ProgressText() const {
  const int required = Needed(BOT).CurrentLevelRequiredToken();
  return required < 0 ? GlobalNamingText()->Completed() : Format("{0}/{1}", BOT->DisplayUserToken(), required);
}

void BookScreenModel::ShowNextReward(const Ref<Image>& image) const {
  if (const auto* next = Needed(BOT).CurrentContent()) RewardManager::SetRewardImage(next->RewardData(), image, {});
}

// The cover

void BookOfTreasureInfoViewModel::OnPressStartButton() {
  UIViewController::Instance().LoadView<BookOfTreasureView>([book = BOT](auto&, auto& screen) { screen.Init(book); });
  UIViewController::Instance().CloseView(this, true);
}

void BookOfTreasureInfoView::FinishInit() {
  OnTap<&BookOfTreasureInfoView::startButton>([this] { ViewModel().OnPressStartButton(); });
  TitleText->SetText(Needed(ViewModel().BOT).Title);
  CustomBinding<RawImage>::OnValueChanged(*Cover, ViewModel().BOT->BGPath(), {});
  OnGameUpdate();
}
void BookOfTreasureInfoView::OnGameUpdate() {
  UIView::OnGameUpdate();
  TimerText->SetText(ViewModel().TimeLeft());
}

// A chapter

BookOfTreasureElementViewModel::BookOfTreasureElementViewModel(BookOfTreasureService::Book book, const BookOfTreasureContent& content,
                                                               bool isOwned)
    : BOT(std::move(book)), BOTC(content), Level(content.Level),
      RewardName(RewardManager::IsCountable(content.RewardData().RewardType) ? ToText(content.RewardAmount) : ""), IsOwned(isOwned),
      IsLocked(!isOwned && BOT->UserBookOfTreasure.UserToken < content.ReqToken) {}

void BookOfTreasureElementViewModel::OnBtnClicked() const {
  const auto book = BOT;  // the rows are made anew
  Service<BookOfTreasureService>()->EarnReward(*book, Level);
  if (const auto screen = UIViewController::Instance().GetView<BookOfTreasureView>()) screen->ViewModel().Init(book);
}

void BookOfTreasureElementView::ShowItem() {
  const BookOfTreasureElementViewModel& chapter = ViewModel();
  RewardManager::SetRewardImage(chapter.BOTC.RewardData(), RewardIcon, {});
  levelText->SetText(ToText(chapter.Level));
  levelText->Color = chapter.IsLocked ? Color(0.48f, 0.44f, 0.51f, 1) : Color(1, 1, 1, 1);
  lineImage->Color = chapter.IsLocked ? lockedColor : unlockedColor;
  Disc->Color = chapter.IsLocked ? Color(1, 1, 1, 1) : unlockedColor;
  lineImage->Owner().SetActive(chapter.Level > 1);
  rewardText->SetText(chapter.RewardName);
  for (const auto& object : unlockedObj) object->SetActive(chapter.IsOwned);
  lockedObj->SetActive(chapter.IsLocked);
  RewardButton->Owner().SetActive(!chapter.IsOwned && !chapter.IsLocked);
  OnTap<&BookOfTreasureElementView::RewardButton>([this] { ViewModel().OnBtnClicked(); });
}

// The book

void BookOfTreasureViewModel::Init(BookOfTreasureService::Book book) {
  ElementList.clear();
  const auto& unlocked = book->UserBookOfTreasure.UnlockedLevel;
  for (std::size_t i = 0; i < unlocked.size(); ++i)
    ElementList.push_back(std::make_shared<BookOfTreasureElementViewModel>(book, book->BookOfTreasureContentList[i], unlocked[i] != 0));
  std::ranges::stable_sort(ElementList, std::greater(), [](const auto& chapter) { return chapter->Level; });
  const auto highest = std::ranges::find_if(ElementList, [](const auto& chapter) { return chapter->IsOwned; });
  if (highest != ElementList.end()) Level = (*highest)->Level;
  BookScreenModel::Init(std::move(book));
}

void BookOfTreasureViewModel::OnPressBackButton() { UIViewController::Instance().CloseView(this, true); }

void BookOfTreasureView::FinishInit() {
  OnTap<&BookOfTreasureView::backButton>([this] { ViewModel().OnPressBackButton(); });
  OnTap<&BookOfTreasureView::infoButton>([this] { ViewModel().OpenCover(); });
  TitleText->SetText(Needed(ViewModel().BOT).Title);
  Follow<&BookScreenModel::BOT>([this] { ShowBook(); });
  OnGameUpdate();
}

void BookOfTreasureView::OnGameUpdate() {
  UIView::OnGameUpdate();
  TimerText->SetText(ViewModel().TimeLeft());
}

void BookOfTreasureView::ShowBook() {
  const BookOfTreasureViewModel& book = ViewModel();
  ProgresssBar->SetProgress(book.Progress());
  ProgresssText->SetText(book.ProgressText());
  book.ShowNextReward(NextReward);
  BookOfTreasureAdapter->ShowItems(book.ElementList);
  GameManager::Instance()->DelayFrame(20, Weakly(this, [this] {
    BookOfTreasureAdapter->SmoothScrollTo(int(ViewModel().ElementList.size()) - ViewModel().Level, 0.3f, 0, 0);
  }));
}
