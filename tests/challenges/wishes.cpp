#include "challenges/RequirementElementView.h"
#include "data/db/BattleRequirement.h"
#include "data/db/CareerRequirement.h"
#include "data/db/RequestRequirement.h"
#include "data/stored/ContestRequirement.h"
#include "tests/challenges/Challenger.h"

using namespace Tovani::KIV::DB;

struct Wishes : Challenger {
  void FindWhatMeetsThem(const auto& rows) const {
    const auto all = catalogue.All<::Product>();
    for (const auto& row : rows) {
      FilterElementList filters = *RequirementElementViewModel(*row).FilterList;
      filters.push_back(std::make_shared<FilterElementViewModel>(FilterTag::IgnoreLevel, 1));
      std::set<int> wanted;
      for (const auto& product : all)
        if (RequirementMatcher::Counts(*row, *product)) wanted.insert(product->ProductId);
      EXPECT_EQ(Catalogue::IdsOf(catalogue.Game->GetAllProducts(filters)), wanted) << Catalogue::IdOf(*row);
    }
  }
};

// A tap on one of them shows that in the fitting room; for a fresh piece also what was worn, since she can make it fresh there.
TEST_F(Wishes, FindWhatMeetsThemAndNothingElse) {
  FindWhatMeetsThem(catalogue.All<CareerRequirement>());
  FindWhatMeetsThem(catalogue.All<RequestRequirement>());
  FindWhatMeetsThem(catalogue.All<BattleRequirement>());
  FindWhatMeetsThem(catalogue.ContestRequirements);
}
