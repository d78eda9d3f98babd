#include "player/screens/ProfileResultElementView.h"

#include <cmath>

#include "base/Format.h"
#include "challenges/CareerService.h"
#include "contest/ContestImagePpopupView.h"
#include "contest/ContestScore.h"
#include "core/extensions/ImageExtensions.h"
#include "core/extensions/StringExtensions.h"
#include "data/GlobalNamingText.h"
#include "data/db/Career.h"
#include "engine/ui/LayoutType.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "ui/BindingManager.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<ProfileResultElementView> registered;
static const Registered<ProfileResultGridAdapter> registeredGrid;
static const Sample<ProfileResultElementView> sample([](auto& cell) {
  static ProfileResultElementViewModel look(std::make_shared<ContestEntityInfo>(
      ContestEntityInfo{.contest_name = "Rain on the Boulevard", .rank = "3", .total_user_count = 150, .ContestType = "Fashion"}));
  cell.SetItemData(&look, 0);
});

ProfileResultElementViewModel::ProfileResultElementViewModel(std::shared_ptr<::CareerInfo> career)
    : CareerInfo(std::move(career)), CompleteDateTime(CareerInfo->CompleteDate) {}
ProfileResultElementViewModel::ProfileResultElementViewModel(std::shared_ptr<ContestEntityInfo> contest)
    : ContestInfo(std::move(contest)), CompleteDateTime(ContestInfo->CompleteDate) {}

std::string ProfileResultElementViewModel::Name() const {
  if (ContestInfo) return ContestInfo->contest_name;
  const auto career = Service<CareerService>()->GetCareer(CareerInfo->CareerId);
  return career ? career->Title() : "";
}

std::string ProfileResultElementViewModel::ImagePath() const {
  return CareerInfo ? Service<CareerService>()->PhotoOf(*CareerInfo) : ContestInfo->image_path;
}

std::optional<int> ProfileResultElementViewModel::Score() const {
  if (CareerInfo)
    return CareerInfo->Status == CareerStatus::COMPLETED ? std::optional<int>(int(std::nearbyint(CareerInfo->Score))) : std::nullopt;
  constexpr int BaseScore = 50;
  const int rank = StringExtensions::IntParseFast(ContestInfo->rank);
  return rank == 0 ? std::nullopt : std::optional<int>(GetContestScore(rank, ContestInfo->total_user_count, BaseScore));
}

std::string ProfileResultElementViewModel::Rank() const {
  const auto texts = GlobalNamingText();
  if (const auto score = Score()) return Format("{0} {1}%", texts->Score(), *score);
  const TimeSpan left = (CareerInfo ? CareerInfo->ResultDate : ContestInfo->vote_ends_date) - TimeManager::Instance()->CurrentTime();
  if (left.ticks <= 0) return texts->CareerResultMsg();
  return Format(texts->TheSubmitResultReleaseDate(), UIViewController::Instance().GetTimeDisplay(left));
}

void ProfileResultElementViewModel::OnBtnClicked() {
  UIViewController::Instance().LoadView<ContestImagePpopupView>([career = CareerInfo, contest = ContestInfo](auto&, auto& popup) {
    if (career) popup.Init(*career);
    else if (contest) popup.Init(*contest);
  });
}

void ProfileResultElementView::Init() { GameManager::Instance()->AddOnGameTick<&ProfileResultElementView::ShowRank>(this); }

void ProfileResultElementView::ShowItem() {
  LoadingSpin->SetActive(true);
  Follow<&ProfileResultElementViewModel::ImagePath>(Picture, [this] {
    LoadingSpin->SetActive(false);
    ImageExtensions::Fill(*Picture, 0.1f);  // her face
  });
  Follow<&ProfileResultElementViewModel::Name>(ContestName);
  Follow<&ProfileResultElementViewModel::TypeIcon>(ContestTypeIcon);
  OnTap<&ProfileResultElementView::Btn>([this] { ViewModel().OnBtnClicked(); });
  ShowRank();
}

void ProfileResultElementView::ShowRank() {
  if (VMIndex >= 0 && ViewModelBase()) Rank->SetText(ViewModel().Rank());
}
