// What beginners are shown while they dress her. What a player has learned stands in his record.
#include "data/db/Career.h"
#include "data/db/Category.h"
#include "dressup/DressupViewModel.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"

using Tovani::KIV::DB::Category;
using FirstStat = StatisticsService::FirstStat;

namespace {

constexpr float DragForRotation = 50;

constexpr std::pair<DressupHint, FirstStat> Lessons[] = {
    {DressupHint::ReadRequirements, FirstStat::First_Time_Check_Requirement_Bubble},
    {DressupHint::FirstProduct, FirstStat::Second_Challenge_1st_Requirement_Met},
    {DressupHint::ReadRequirementsAgain, FirstStat::Second_Time_Check_Requirement_Bubble},
    {DressupHint::SecondProduct, FirstStat::Second_Challenge_2nd_Requirement_Met},
    {DressupHint::WornItems, FirstStat::Check_Equipped_Item_Clicked},
    {DressupHint::TakeOff, FirstStat::Take_Off_Item_Clicked},
    {DressupHint::Undo, FirstStat::Undo_Clicked},
    {DressupHint::LeaveWornItems, FirstStat::Finish_Equip_And_Undo},
    {DressupHint::FirstZoom, FirstStat::Zoom_1_Checked},
    {DressupHint::SecondZoom, FirstStat::Zoom_2_Checked},
    {DressupHint::ThirdZoom, FirstStat::Zoom_ALL_Checked},
    {DressupHint::Rotation, FirstStat::Rotation_Checked},
    {DressupHint::OtherRequirements, FirstStat::Continue_Other_Requirement}};

bool HasReached(FirstStat stat) { return Service<UserDataService>()->ContainFirstStat(ToText(stat)); }
bool Reach(FirstStat stat) { return Service<UserDataService>()->LogFirstStat(ToText(stat)); }

}  // namespace

bool DressupViewModel::IsSecondCareer() const { return Career() && Career()->CareerId == 2; }

// The first lesson that the player hasn't had.
void DressupViewModel::CheckAndEnableTutorial() {
  if (!IsSecondCareer()) return;
  const auto next = std::ranges::find_if(Lessons, [](const auto& lesson) { return !HasReached(lesson.second); });
  SetHint(next == std::end(Lessons) ? DressupHint::None : next->first);
}

void DressupViewModel::OnZoomFinished() {
  if (IsSecondCareer() && (Reach(FirstStat::Zoom_1_Checked) || Reach(FirstStat::Zoom_2_Checked) || Reach(FirstStat::Zoom_ALL_Checked)))
    CheckAndEnableTutorial();
}

void DressupViewModel::OnDragX(float step) {
  if (!IsSecondCareer() || !HasReached(FirstStat::Finish_Equip_And_Undo)) return;
  draggedX_ += std::abs(step);
  if (draggedX_ >= DragForRotation && Reach(FirstStat::Rotation_Checked)) CheckAndEnableTutorial();
}

// The first stage leads from the dress to shoes, hair and a pose: with each requirement that is met, to the next tab.
void DressupViewModel::TeachNextTab() {
  if (!Career()) return;
  const int met = requirementsMet_;
  if (met == 1 && !wentBack_ && showsProducts_ && !HasReached(FirstStat::TUTORIAL_DONE))
    OnPropertyChanged<&DressupViewModel::HighlightBack>();
  if (met == 2 && !HasReached(FirstStat::TUTORIAL_MAKEUP_CLICKED)) OnPropertyChanged<&DressupViewModel::HightLightLookTab>();
  if (met == 3 && !HasReached(FirstStat::TUTORIAL_POSE_CLICKED)) OnPropertyChanged<&DressupViewModel::HighlightPoseTab>();
  if (!IsSecondCareer()) return;
  if ((met == 1 && Reach(FirstStat::Second_Challenge_1st_Requirement_Met)) ||
      (met == 2 && Reach(FirstStat::Second_Challenge_2nd_Requirement_Met)))
    CheckAndEnableTutorial();
}

void DressupViewModel::TeachNextCategory() {
  if (HasReached(FirstStat::TUTORIAL_DONE)) return;
  if (wentBack_) HighlightCategory(openedCategories_.contains(Category::DressesId) ? Category::ShoesId : Category::DressesId);
  if (HasReached(FirstStat::TUTORIAL_MAKEUP_CLICKED)) HighlightCategory(Category::HairStyles);
  if (HasReached(FirstStat::TUTORIAL_POSE_CLICKED)) HighlightCategory(Category::PoseId);
}

// As long as it hasn't been opened, and where it stands in the present tab.
void DressupViewModel::HighlightCategory(int categoryId) {
  if (openedCategories_.contains(categoryId)) return;
  for (const auto& header : categoryHeaders_)
    for (const auto& icon : header->Items)
      if (icon->Id == categoryId) icon->OnPropertyChanged<&BasicIconElementViewModel::Highlight>();
}
