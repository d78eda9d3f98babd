#include "challenges/RequestVerdict.h"

#include "challenges/RequestService.h"
#include "contest/WornLook.h"
#include "data/db/Request.h"
#include "data/db/RequestRequirement.h"
#include "data/db/RequestStar.h"
#include "shell/ServiceManager.h"

namespace {

// "+50", and "-0" for what she has rightly left out.
std::string Signed(int points, RequirementType type) {
  if (points < 0) return ToText(points);
  return Format("{0}{1}", points == 0 && type == RequirementType::Restriction ? "-" : "+", points);
}

// Two things that meet it count twice.
void Rate(RequirementElementViewModel& row) {
  row.Points = Service<RequestService>()->GetScore(row.Type) * row.FullfillCount;
  row.RewardScore = Signed(row.Points, row.Type);
}

std::shared_ptr<RequirementElementViewModel> CompleteSet(const Tovani::KIV::DB::Request& request) {
  auto row = std::make_shared<RequirementElementViewModel>();
  row->Type = RequirementType::None;
  row->FullfillCount = 1;
  row->Description = request.BasicSet();
  row->IconPath = MainUIAtlas::CategoryDresses;
  return row;
}

}  // namespace

RequestVerdict RequestVerdict::Of(const Tovani::KIV::DB::Request& request) {
  const auto& requests = Service<RequestService>();
  auto bonuses = request.RequestBonusList();
  std::erase_if(bonuses, [&](const auto& bonus) { return requests->IsHidden(*bonus); });
  const auto look = JudgedLook();
  RequestVerdict verdict{RequirementList::Of(request.RequestRequirementList(), look), RequirementList::Of(bonuses, look),
                         RequirementList::Of(request.RequestRestrictionList(), look)};
  if (!requests->CheckIfAnyDefaultItems()) verdict.Requirements.insert(verdict.Requirements.begin(), CompleteSet(request));
  for (const auto* rows : {&verdict.Requirements, &verdict.Bonuses, &verdict.Restrictions})
    for (const auto& row : *rows) Rate(*row), verdict.Score += row->Points;
  verdict.Star = requests->GetRequestStarByScore(verdict.Score);
  return verdict;
}
