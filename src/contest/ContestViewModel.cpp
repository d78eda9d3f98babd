// What the lobby lists, and when it has to ask the server first.
#include <set>

#include "challenges/CareerInfoPanelView.h"
#include "challenges/CareerService.h"
#include "contest/ContestInfoPanelView.h"
#include "contest/ContestView.h"
#include "core/extensions/CollectionExtensions.h"
#include "core/extensions/StringExtensions.h"
#include "data/AppDataService.h"
#include "data/GeneralConfigTag.h"
#include "data/GlobalNamingText.h"
#include "data/PopupTag.h"
#include "data/db/Career.h"
#include "data/db/Contest.h"
#include "data/db/GeneralConfig.h"
#include "data/db/Product.h"
#include "player/UserDataService.h"
#include "player/screens/RetryOnTimeOut.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "shell/StatisticsService.h"
#include "startup/HUDView.h"
#include "ui/PopupView.h"
#include "ui/UIViewController.h"

using FirstStat = StatisticsService::FirstStat;
using Tovani::KIV::DB::Career;
using Tovani::KIV::DB::Contest;
using Contests = ContestService::Contests;

namespace {

// They stay open to those who play the last stage once more.
bool AreContestsOpen() {
  const auto last = Service<CareerService>()->GetCareer(CareerService::Beginnings);
  const auto info = last ? last->CareerInfo() : nullptr;
  return info && CareerService::IsEntered(*info) && !GameManager::Instance()->DisableOnlineChallenge;
}

// Beginners see one stage after the other.
int StagesInSight(const UserDataService& player) {
  if (!player.ContainFirstStat(ToText(FirstStat::TUTORIAL_DONE))) return 1;
  return CareerService::SubmittedCareerIds().size() == 1 ? 2 : CareerService::Beginnings;
}

std::shared_ptr<ContestElementViewModel> CellOfCareer(const std::shared_ptr<Career>& career) {
  return std::make_shared<ContestElementViewModel>(*career, [career] {
    UIViewController::Instance().LoadView<CareerInfoPanelView>([&](auto&, auto& panel) { panel.Init(career); });
  });
}

void Open(const std::shared_ptr<Contest>& contest) {
  const auto upcoming = Service<ContestLists>()->Upcoming.value_or(Contests());
  const bool isDeveloper = GameManager::DebugMode || GameManager::CheatMode;
  if (!isDeveloper && std::ranges::count(upcoming, contest->ContestId, [](const auto& one) { return one->ContestId; }) > 0)
    return PopupView::Tell(PopupTag::PopupChallengeComingSoon);
  UIViewController::Instance().LoadView<ContestInfoPanelView>([&](auto&, auto& panel) { panel.Init(contest); });
}

bool IsSubmitted(const std::shared_ptr<Contest>& contest) {
  const auto entry = Service<UserDataService>()->GetContestEntityInfo(contest->ContestId);
  return entry && entry->submitted_count > 0;
}

// It asks for a piece that only a contest gives, so whoever has won none yet would pay for nothing.
bool IsBeforeFirstPrize(const std::shared_ptr<Contest>& contest) {
  const auto asksForPrize = [](const auto& requirement) { return requirement && requirement->isaward > 0; };
  if (std::ranges::none_of(contest->ContestRequirementList, asksForPrize)) return false;
  const auto owned = Service<AppDataService>()->GetProductsByProductId(Player().OwenedProducts);
  return std::ranges::none_of(owned, [](const auto& product) { return product->IsUsageContestAward(); });
}

}  // namespace

void ContestViewModel::OnViewShowing() {
  if (!Service<CareerService>() || !UserDataService()) return;
  RetryOnTimeOut(*this, [this] { OnTabChanged(tab_); }, [] { GameManager::Instance()->Restart(); });
  ContestLists& lists = *Service<ContestLists>().Get();
  RegisterBind(lists.Bind<&ContestLists::Active>(this, [this] { StopWaiting(), ShowChallenges(); }));
  RegisterBind(lists.Bind<&ContestLists::Voting>(this, [this] { StopWaiting(), ChooseVoteContest(); }));
  Follow<&CareerService::CareerListChanged>(*Service<CareerService>().Get(), [this] { InitCareer(), InitContestTab(); });
  Follow<&UserDataService::SubmittedChallengeCount>(*UserDataService(), [this] {
    ShowChallenges();
    WelcomeToContests();
    OnPropertyChanged<&ContestViewModel::IsVoteLocked>();
  });
  Follow<&UserDataService::VoteCount>(*UserDataService(), [this] { ChooseVoteContest(); });
}

void ContestViewModel::OnTabChanged(ContestMainTab tab) {
  tab_ = tab;
  if (tab == ContestMainTab::CareerTab) InitCareer();
  else InitContestTab();
  if (tab == ContestMainTab::VoteTab) WelcomeToVoting();
}

void ContestViewModel::InitCareer() {
  auto careers = Service<CareerService>()->GetCareerList();
  if (careers.size() > 2 && !UserDataService()->ContainFirstStat(ToText(FirstStat::TUTORIAL_TWO_PRACTICE))) careers.resize(2);
  careers_.clear(), numbers_.clear();
  for (const auto& career : careers) {
    careers_.push_back(std::make_shared<CareerElementViewModel>(career));
    const auto show = [this, stage = int(numbers_.size())] { ScrollTo(stage); };
    numbers_.push_back(std::make_shared<CareerIndicatorElementViewModel>(career->CareerId, careers_.back()->Status, show));
  }
  OnPropertyChanged<&ContestViewModel::CareerVMList>();
  OnPropertyChanged<&ContestViewModel::CareerIndicatorVMList>();
  const auto locked = std::ranges::find(careers_, CareerStatus::LOCK, [](const auto& one) { return one->Status; });
  ScrollTo(std::max(0, int(locked - careers_.begin()) - 1));
}

// What is known already is shown at once.
void ContestViewModel::InitContestTab() {
  if (AreContestsOpen()) Service<ContestLists>()->Refresh();
  if (IsWaiting()) ShowLoadingIcon();
  ShowChallenges();
}

bool ContestViewModel::IsWaiting() const {
  if (tab_ == ContestMainTab::CareerTab || !AreContestsOpen()) return false;
  const auto lists = Service<ContestLists>().Get();
  return !(tab_ == ContestMainTab::VoteTab ? lists->Voting : lists->Active);
}

void ContestViewModel::StopWaiting() {
  if (!IsLoading() || IsWaiting()) return;
  CloseLoadingIcon();
  UserDataService()->LogFirstStat(ToText(FirstStat::CHALLENGE_OFFER), Service<ContestService>()->GetCurrentContestParams());
}

void ContestViewModel::WelcomeToContests() {
  if (UserDataService()->SubmittedCareerCount() != CareerService::Beginnings ||
      !UserDataService()->LogFirstStat(std::string(PopupTag::PopupYourFirstChallenge)))
    return;
  SoundManager::Instance()->Play(SoundTag::TutorialComplete, true);
  PopupView::Tell(PopupTag::PopupYourFirstChallenge);
}

// Voting

int ContestViewModel::ChallengesToVote() {
  const auto row = Service<AppDataService>()->GetGeneralConfig(GeneralConfigTag::ChallengeToUnlockVote);
  return row ? StringExtensions::IntParseFast(row->Value.value_or("")) : 0;
}

bool ContestViewModel::IsVoteLocked() const {
  return UserDataService() && UserDataService()->SubmittedChallengeCount() < ChallengesToVote();
}

void ContestViewModel::WelcomeToVoting() {
  const auto& player = *UserDataService();
  if (player.VoteCount() > 0 || !UserDataService()->LogFirstStat(std::string(PopupTag::PopupVoting))) return;
  PopupView::Tell(PopupTag::PopupVoting);
}

// One that the player hasn't voted in, if there still is one.
void ContestViewModel::ChooseVoteContest() {
  const auto contests = Service<ContestLists>()->Voting.value_or(Contests());
  const auto next = std::ranges::find_if(contests, [this](const auto& contest) {
    const auto entry = UserDataService()->GetContestEntityInfo(contest->ContestId);
    return !entry || entry->SelfVoteCount == 0;
  });
  if (next != contests.end()) voteContest_ = *next;
  else if (!contests.empty()) voteContest_ = CollectionExtensions::GetRandom(contests);
  OnPropertyChanged<&ContestViewModel::VoteContest>();
}

// Challenges

void ContestViewModel::ShowChallenges() {
  challenges_.clear();
  if (AreContestsOpen()) AddOpenContests();
  else AddNextCareers();
  if (AreContestsOpen() || StagesInSight(*UserDataService()) == CareerService::Beginnings) AddSubmitted();
  OnPropertyChanged<&ContestViewModel::ChallengeVMList>();
}

// One of them is open, whether or not the results of those before it are in. Where no contests follow, whoever has learned how it goes
// may choose.
void ContestViewModel::AddNextCareers() {
  const auto& player = *UserDataService();
  const bool mayChoose = GameManager::Instance()->DisableOnlineChallenge && player.SubmittedChallengeCount() >= 3;
  auto careers = Service<CareerService>()->GetCareerList();
  const int inSight = StagesInSight(player);
  careers.resize(std::min(careers.size(), std::size_t(inSight)));
  std::erase_if(careers, [](const auto& career) { return CareerService::IsEntered(*career->CareerInfo()); });
  for (const auto& career : careers) {
    const auto cell = CellOfCareer(career);
    cell->IsLocked = !challenges_.empty() && !mayChoose;
    cell->Highlight = !cell->IsLocked && inSight < CareerService::Beginnings && player.SubmittedChallengeCount() < 2;
    if (cell->Highlight && inSight == 2) cell->Hint = GlobalNamingText()->JoinNewChallengeBubble();
    challenges_.push_back(cell);
  }
}

// Those of one day first, then whatever closes next.
void ContestViewModel::AddOpenContests() {
  auto contests = Service<ContestLists>()->Active.value_or(Contests());
  std::erase_if(contests, [](const auto& contest) { return IsSubmitted(contest) || IsBeforeFirstPrize(contest); });
  std::ranges::stable_sort(contests, {}, [](const auto& contest) { return std::pair(!contest->IsDailyContest(), contest->EndTimeStamp); });
  for (const auto& contest : contests) challenges_.push_back(CellOfContest(contest));
  CountNewContests();
}

void ContestViewModel::CheatApplyActiveContest(int contestId) {
  Service<ContestService>()->ActionGetContest(contestId, Weakly(this, [=, this](const std::shared_ptr<Contest>& contest) {
    if (!contest) return LogWarning(Format("There is no contest {0}", contestId));
    Service<ContestLists>()->Active = Contests{contest};
    challenges_ = {CellOfContest(contest)};
    OnPropertyChanged<&ContestViewModel::ChallengeVMList>();
  }));
}

void ContestViewModel::CountNewContests() const {
  const auto news = std::ranges::count_if(challenges_, [](const auto& cell) { return cell->IsNewContest(); });
  if (const auto hud = UIViewController::Instance().GetView<HUDView>()) hud->UpdateEnterChallengeIndicatorUI(int(news));
}

ContestViewModel::Challenges::value_type ContestViewModel::CellOfContest(const std::shared_ptr<Contest>& contest) const {
  return std::make_shared<ContestElementViewModel>(*contest, [this, contest] { Open(contest), CountNewContests(); });
}

// As long as the player may still do better.
void ContestViewModel::AddSubmitted() {
  Challenges submitted;
  for (const auto& career : Service<CareerService>()->GetCareerList())
    if (career->IsWaitingForResult()) submitted.push_back(CellOfCareer(career));
  std::set<int> listed;
  for (const auto& list : {Service<ContestLists>()->Submitted, Service<ContestLists>()->Active})
    for (const auto& contest : list.value_or(Contests()))
      if (IsSubmitted(contest) && contest->SubmitEndTime > TimeManager::Instance()->CurrentTime() &&
          listed.insert(contest->ContestId).second)
        submitted.push_back(CellOfContest(contest));
  if (submitted.empty()) return;
  submitted.front()->SectionTitle = GlobalNamingText()->Read("SubmittedChallenges");
  for (const auto& cell : submitted) cell->IsSubmitted = true;
  challenges_.insert(challenges_.end(), submitted.begin(), submitted.end());
}
