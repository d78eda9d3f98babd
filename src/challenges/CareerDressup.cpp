#include "challenges/CareerDressup.h"

#include "challenges/CareerService.h"
#include "challenges/DetailPanelView.h"
#include "contest/AskForSubmitPopupView.h"
#include "contest/FirstPortrait.h"
#include "contest/ParticipantReward.h"
#include "contest/ThanksForSubmitPopupView.h"
#include "contest/WornLook.h"
#include "data/GlobalNamingText.h"
#include "data/db/CareerRequirement.h"
#include "dressup/DressupViewModel.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "startup/Entrance.h"
#include "ui/UIViewController.h"

using FirstStat = StatisticsService::FirstStat;

namespace {

bool HasReached(FirstStat stat) { return Service<UserDataService>()->ContainFirstStat(ToText(stat)); }
bool Reach(FirstStat stat) { return Service<UserDataService>()->LogFirstStat(ToText(stat)); }

// Beginners learn that a requirement leads to what would meet it.
bool IsNextToChoose(int requireIndex) {
  const bool knowsFirst = HasReached(FirstStat::Second_Challenge_1st_Requirement_Clicked);
  return requireIndex == 1 ? !knowsFirst
                           : requireIndex == 2 && knowsFirst && !HasReached(FirstStat::Second_Challenge_2nd_Requirement_Clicked);
}

void LearnRequirement(int careerId, int requireIndex) {
  if (careerId != 2) return;
  if (!Reach(FirstStat::First_Time_Check_Requirement_Bubble)) Reach(FirstStat::Second_Time_Check_Requirement_Bubble);
  if (requireIndex == 1) Reach(FirstStat::Second_Challenge_1st_Requirement_Clicked);
  if (requireIndex == 2) Reach(FirstStat::Second_Challenge_2nd_Requirement_Clicked);
}

void ShowThanks(const std::shared_ptr<Tovani::KIV::DB::Career>& career, const std::shared_ptr<Texture>& photo) {
  UIViewController::Instance().LoadView<ThanksForSubmitPopupView>([=](auto&, auto& popup) {
    popup.Init(photo);
    popup.OnClosed += [career] {
      CareerService::LogSubmission(*career);
      if (career->CareerId == 2) Reach(FirstStat::Second_Challenge_Completed);
    };
  });
}

}  // namespace

static const At<GameMoment::PlayerIsKnown> moment(&CareerService::EndRedo);  // the game may have ended while she was dressed
CareerDressup::~CareerDressup() { if (KnownPlayer()) CareerService::EndRedo(); }

std::string CareerDressup::Key() const { return Format("career_{0}", career_->CareerId); }

// Beginners are photographed in whatever they have chosen.
bool CareerDressup::IsPhotographedInOwnClothes() const { return Service<UserDataService>()->SubmittedChallengeCount() > 1; }

void CareerDressup::CountRequirements(DressupViewModel&, Counted counted) {
  const auto requirements = career_->CareerRequirementList();
  const int met = RequirementMatcher::CountMet(requirements, JudgedLook());
  if (met == std::ssize(requirements)) {
    Reach(FirstStat::TUTORIAL_COMPLETE_ALL_REQIREMENT);
    if (career_->CareerId == 2) Reach(FirstStat::FIRST_LOCAL_CHALLENGE_COMPLETE_ALL_REQIREMENT);
  }
  counted(met, int(requirements.size()));
}

void CareerDressup::OpenReview(DressupViewModel& dressup) {
  DetailPanelViewModel::Challenge challenge{.Title = career_->Title(), .Description = career_->Description(),
                                            .Requirements = RequirementList::Of(career_->CareerRequirementList(), JudgedLook()),
                                            .Hints = CareerHintList::Of(*career_), .SubmitText = GlobalNamingText::InUse()->Snapshot(),
                                            .Place = TransactionPlace::CareerDressup,
                                            .TakesMissingProducts = !IsPhotographedInOwnClothes()};
  for (const auto& row : challenge.Requirements) {
    row->Highlight = !row->IsMetRequirement && IsNextToChoose(row->RequireIndex);
    row->OnRequirementClicked = [career = career_->CareerId, index = row->RequireIndex] { LearnRequirement(career, index); };
  }
  UIViewController::Instance().LoadView<DetailPanelView>([&](auto&, auto& panel) { panel.Init(std::move(challenge), dressup); });
}

void CareerDressup::Submit(DressupViewModel& dressup, const std::shared_ptr<Texture>& photo) {
  Reach(FirstStat::TUTORIAL_SUBMIT);
  UIViewController::Instance().LoadView<AskForSubmitPopupView>([&](auto&, auto& popup) {
    popup.Init(photo, [career = career_, dressup = Ref(&dressup), photo](AskForSubmitPopupViewModel& popup) {
      const bool isFirst = Service<CareerService>()->Submit(*career, *photo);
      Reach(FirstStat::CHALLENGE_COMPLETE);
      ShowThanks(career, photo);
      if (isFirst) GetParticipantReward();
      KeepAsFirstPortrait(*photo);
      dressup->LeaveFor(nullptr);
      UIViewController::Instance().CloseView(&popup, true);
    });
  });
}
