#include "contest/ContestView.h"

#include "challenges/BattleInfoPanelView.h"
#include "challenges/CareerService.h"
#include "core/extensions/ToggleExtensions.h"
#include "data/GlobalNamingText.h"
#include "data/db/Career.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "shell/StatisticsService.h"
#include "startup/Entrance.h"
#include "ui/UIViewController.h"

using FirstStat = StatisticsService::FirstStat;

static const Registered<ContestView> registered;
static const Entrance<MainToggleTag::EnterChallengeToggle> entrance([] { UIViewController::Instance().LoadView<ContestView>(); });

namespace {

constexpr int Beginnings = 5;  // stages that come before the contests
constexpr float ScrollSeconds = 0.7f;

bool IsEntered(const CareerInfo& info) { return info.Status == CareerStatus::SUBMITED || info.Status == CareerStatus::COMPLETED; }

// Beginners see one stage after the other.
int StagesInSight(const UserDataService& player) {
  if (!player.ContainFirstStat(ToText(FirstStat::TUTORIAL_DONE))) return 1;
  const auto entered = std::ranges::count_if(player.UserData->CareerInfoList, [](const auto& info) { return IsEntered(*info); });
  return entered == 1 ? 2 : Beginnings;
}

}  // namespace

void ContestViewModel::OnViewShowing() {
  if (!Service<CareerService>() || !UserDataService()) return;
  Follow<&CareerService::CareerListChanged>(*Service<CareerService>().Get(), [this] { InitCareer(), InitContestTab(); });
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

void ContestViewModel::InitContestTab() {
  challenges_ = NextCareers();
  OnPropertyChanged<&ContestViewModel::ChallengeVMList>();
}

// One of them is open, whether or not the results of those before it are in.
ContestViewModel::Careers ContestViewModel::NextCareers() const {
  const auto& player = *UserDataService();
  auto careers = Service<CareerService>()->GetCareerList();
  const int inSight = StagesInSight(player);
  careers.resize(std::min(careers.size(), std::size_t(inSight)));
  std::erase_if(careers, [](const auto& career) { return IsEntered(*career->CareerInfo()); });
  std::ranges::stable_sort(careers, {}, [](const auto& career) { return career->CareerInfo()->Status; });
  Careers next;
  for (const auto& career : careers)
    next.push_back(std::make_shared<CareerElementViewModel>(career, next.empty() ? CareerStatus::STARTED : CareerStatus::LOCK));
  const bool isBeginner = inSight < Beginnings && player.SubmittedChallengeCount() < 2;
  if (!next.empty()) next.front()->SetHighlight(isBeginner);
  return next;
}

void ContestView::FinishInit() {
  Follow<&ContestViewModel::CareerVMList>(CareerElementListAdapter);
  Follow<&ContestViewModel::CareerIndicatorVMList>(CareerIndicatorElementListAdapter);
  Follow<&ContestViewModel::ChallengeVMList>(ContestListView);
  Follow<&ContestViewModel::TargetCareerIndicatorId>([this](int index) {
    if (CareerElementListAdapter->ItemsCount() > index) CareerElementListAdapter->SmoothScrollTo(index, ScrollSeconds, 0, 0);
  });
  for (const auto& tab : {CareerToggle, ChallengeToggle})
    tab->Changed.Connect(this, [](bool isOn) { if (isOn) SoundManager::Instance()->Play(SoundTag::PageButton, true); });
  OnTap<&ContestView::FashionBattleBtn>([] { UIViewController::Instance().LoadView<BattleInfoPanelView>([](auto&, auto& panel) { panel.Init(); }); });
  if (ViewModel().ChallengeVMList().empty()) ToggleExtensions::Set(*CareerToggle, true, false);
}
