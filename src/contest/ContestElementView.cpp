#include "contest/ContestElementView.h"

#include "challenges/CareerInfo.h"
#include "contest/DueResults.h"
#include "data/GlobalNamingText.h"
#include "data/db/Career.h"
#include "data/db/Contest.h"
#include "data/db/Product.h"
#include "player/UserDataService.h"
#include "shell/GameManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "startup/Entrance.h"
#include "ui/TimeLeft.h"
#include "ui/UIEffectManager.h"

using namespace Tovani::KIV::DB;

static const Registered<ContestElementView> registered;
static const Registered<ContestElementListAdapter> registeredList;

namespace {

std::string PrizeOf(const Contest& contest) {
  const auto product = contest.RewardProductID > 0 ? contest.RewardProduct() : nullptr;
  return product ? product->Thumbnail() : "";
}

std::string IdsOf(const Contest& contest) {
  if (!GameManager::DebugMode) return "";
  return Format("contest id: {0}\nrerun id: {1}", contest.ContestId, contest.rerunId.value_or(""));
}

DateTime NextFullMinuteBefore(DateTime end) {
  const TimeSpan left = end - TimeManager::Instance()->CurrentTime();
  return end.AddMinutes(-std::floor(left.TotalMinutes()));
}

std::string SeenStage(int careerId) { return Format("CareerSeen_{0}", careerId); }

}  // namespace

ContestElementViewModel::ContestElementViewModel(const Contest& contest, std::function<void()> open)
    : Title(contest.Title.value_or("")), Description(contest.RichShowDescription()), ImagePath(contest.MoodboardPath()),
      TypeIcon(contest.ContestTypeIcon()), PrizePath(PrizeOf(contest)), ContestIds(IdsOf(contest)), contestId_(contest.ContestId),
      closes_(contest.SubmitEndTime), result_(contest.ResultDate()), counts_(NextFullMinuteBefore(result_)), open_(std::move(open)) {}
ContestElementViewModel::ContestElementViewModel(const Career& career, std::function<void()> open)
    : Title(career.Title()), Description(career.Description()), ImagePath(career.MoodboardPath()), TypeIcon("category_dresses"),
      careerId_(career.CareerId), result_(career.CareerInfo()->ResultDate), open_(std::move(open)) {}

bool ContestElementViewModel::IsJoined() const { return UserDataService()->GetContestEntityInfo(contestId_) != nullptr; }

std::string ContestElementViewModel::BtnText() const {
  const auto texts = GlobalNamingText();
  if (IsSubmitted && DueResults::Unread(contestId_, careerId_)) return texts->Result();
  return IsSubmitted ? texts->Retry() : IsJoined() ? texts->Continue() : texts->Join();
}

std::string ContestElementViewModel::TimeText() const {
  if (!IsSubmitted) return TimeLeft(closes_);
  if (DueResults::Unread(contestId_, careerId_)) return GlobalNamingText()->CareerResultMsg();
  if (TimeManager::Instance()->CurrentTime() < counts_) return Format(GlobalNamingText()->Read("VoteIn", "Vote in {0}"), TimeLeft(closes_));
  const std::string left = TimeLeft(result_);
  return left.empty() ? GlobalNamingText()->ExpiringSoon() : Format("{0} {1}", GlobalNamingText()->ResultsIn(), left);
}

bool ContestElementViewModel::HoldsPlayer() const { return Highlight && !UserDataService()->ContainFirstStat(SeenStage(careerId_)); }

void ContestElementViewModel::OnContestSelected() {
  if (IsLocked) return;
  if (Highlight) UserDataService()->LogFirstStat(SeenStage(careerId_));
  SoundManager::Instance()->Play(SoundTag::SelectChallenge, true);
  Highlight = false, Hint.clear();
  if (!IsSubmitted || !DueResults::Open(contestId_, careerId_)) open_();
  OnPropertyChanged<&ContestElementViewModel::IsNewContest>();
}

void ContestElementView::Init() {
  UIViewController::Instance().ViewsChanged.Connect(this, [this] { if (ViewModelBase()) ShowBubble(); });
}

void ContestElementView::ShowItem() {
  const ContestElementViewModel& challenge = ViewModel();
  Follow<&ContestElementViewModel::SectionTitle>(SectionTitle);
  SectionTitle->Owner().SetActive(!challenge.SectionTitle.empty());
  Title->SetText(challenge.Title);
  Description->SetText(challenge.Description);
  ContestId->SetText(challenge.ContestIds);
  ContestId->Owner().SetActive(!challenge.ContestIds.empty());
  Follow<&ContestElementViewModel::ImagePath>(Image);
  Follow<&ContestElementViewModel::TypeIcon>(ContestTypeIcon);
  Follow<&ContestElementViewModel::PrizePath>(RewardItem);
  RewardItem->Owner().Parent()->SetActive(!challenge.PrizePath.empty());
  Follow<&ContestElementViewModel::IsNewContest>([this] { ShowState(); });
  OnTap<&ContestElementView::SelectBtn>([this] { ViewModel().OnContestSelected(); });
  OnTap<&ContestElementView::Btn>([this] { ViewModel().OnContestSelected(); });
  ShowTime();
}

void ContestElementView::OnGameUpdate() {
  if (VMIndex < 0 || !ViewModelBase()) return;  // it waits for its next entry
  ShowTime();
  HoldToIt();
}

void ContestElementView::ShowState() {
  const ContestElementViewModel& challenge = ViewModel();
  NewContestContainer->SetActive(challenge.IsNewContest());
  ContestSubmittedConatiner->SetActive(challenge.IsSubmitted);
  LockUI->SetActive(challenge.IsLocked);
  Btn->Owner().SetActive(!challenge.IsLocked);
  Btn->SetLabel(challenge.BtnText());
  Btn->SetStyle(challenge.IsJoined() || challenge.IsSubmitted ? "card chip" : "card primary");
  ShowHint();
}

void ContestElementView::ShowHint() {
  TutorialBubble->SetText(ViewModel().Hint);
  ShowBubble();
  UIEffectManager::Instance()->ShowHighlight(SelectBtn->Owner().UiRect(), ViewModel().Highlight);
  isHeld_ = false;
}

// It would stand in front of what opens over the lobby.
void ContestElementView::ShowBubble() { TutorialBubble->SetActive(!ViewModel().Hint.empty() && !IStage::Top(), false); }

// All else lies under a mask, once no other screen stands before it.
void ContestElementView::HoldToIt() {
  UIEffectManager& effects = *UIEffectManager::Instance().Get();
  ::RectTransform& place = SelectBtn->Owner().UiRect();
  if (isHeld_ || !ViewModel().HoldsPlayer() || !effects.CanBeReached(place)) return;
  isHeld_ = true;
  effects.Highlight(place, false, {.withMask = true, .highlightCallback = Weakly(this, [this] { ViewModel().OnContestSelected(); }),
                                   .bgCallback = Weakly(this, [this] { if (TutorialBubble->IsActive()) TutorialBubble->Replay(); })});
}

// With the result, which may just have come, another tap is meant.
void ContestElementView::ShowTime() {
  if (ViewModel().IsSubmitted) Btn->SetLabel(ViewModel().BtnText());
  const std::string text = ViewModel().TimeText();
  Timer->SetText(text);
  TimerContainer->SetActive(!text.empty());
}
