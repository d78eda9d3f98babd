#include "challenges/CareerDressup.h"

#include "contest/RequirementMatcher.h"
#include "contest/WornLook.h"
#include "data/db/CareerRequirement.h"
#include "dressup/DressupViewModel.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"

using FirstStat = StatisticsService::FirstStat;

namespace {

auto& Player() { return Service<UserDataService>(); }

}  // namespace

std::string CareerDressup::Key() const { return Format("career_{0}", career_->CareerId); }

// Beginners are photographed in whatever they have chosen.
bool CareerDressup::IsPhotographedInOwnClothes() const { return Player()->CompletedCareer() > 0; }

void CareerDressup::CountRequirements(DressupViewModel&, Counted counted) {
  const auto requirements = career_->CareerRequirementList();
  const auto look = WornLook(Player()->ContainFirstStat(ToText(FirstStat::TUTORIAL_DONE)));
  const auto met = std::ranges::count_if(requirements, [&](const auto& one) { return RequirementMatcher::IsMet(*one, look); });
  if (met == std::ssize(requirements)) {
    Player()->LogFirstStat(ToText(FirstStat::TUTORIAL_COMPLETE_ALL_REQIREMENT));
    if (career_->CareerId == 2) Player()->LogFirstStat(ToText(FirstStat::FIRST_LOCAL_CHALLENGE_COMPLETE_ALL_REQIREMENT));
  }
  counted(int(met), int(requirements.size()));
}

void CareerDressup::OpenReview(DressupViewModel& dressup) { dressup.GotoContestSnapShot(); }

void CareerDressup::Submit(DressupViewModel& dressup, const std::shared_ptr<Texture>&) {
  Player()->LogFirstStat(ToText(FirstStat::TUTORIAL_SUBMIT));
  dressup.LeaveFor(nullptr);
}
