#include "data/stored/RequirementMatcher.h"
#include "data/db/CareerRequirement.h"
#include "data/db/ColorTag.h"
#include "data/db/FeatureTag.h"
#include "data/db/Product.h"
#include "data/stored/ContestRequirement.h"
#include "tests/data/CatalogueFixture.h"

using namespace Tovani::KIV::DB;

namespace {

struct Requirements : CatalogueFixture {
  Requirements() {
    service->Connection->CreateTable<ColorTag>();
    service->Connection->CreateTable<FeatureTag>();
    for (const int id : {3, 9}) Add<ColorTag>([&](ColorTag& tag) { tag.ColorTagId = id; });
    dress.ProductId = 12, dress.CategoryId = 1, dress.BrandId = 5, dress.ColorTags = "<3><9>";
  }
  Product dress;
};

}  // namespace

TEST_F(Requirements, AskForOneThingOrTheOther) {
  using Row = CareerRequirement;
  const struct { int Row::*Wanted, Row::*Alternative; int wanted, alternative; bool fits; } cases[] = {
      {&Row::BrandId, &Row::BrandOrId, 5, 7, true},  {&Row::BrandId, &Row::BrandOrId, 7, 5, true},
      {&Row::BrandId, &Row::BrandOrId, 7, 0, false}, {&Row::BrandId, &Row::BrandOrId, 0, 7, false},
      {&Row::BrandId, &Row::BrandOrId, 0, 0, true},  {&Row::ColorId, &Row::ColorOrId, 9, 0, true},
      {&Row::ColorId, &Row::ColorOrId, 4, 3, true},  {&Row::ColorId, &Row::ColorOrId, 4, 0, false},
      {&Row::FeatureId, &Row::FeatureOrId, 1, 0, false}};
  for (const auto& test : cases) {
    Row row;
    row.CatSubId = 1;
    row.*test.Wanted = test.wanted, row.*test.Alternative = test.alternative;
    EXPECT_EQ(RequirementMatcher::Matches(row, dress), test.fits) << test.wanted << " or " << test.alternative;
  }
}

TEST_F(Requirements, MayAskForPrizesAndDeals) {
  ContestRequirement row;
  row.isaward = 2;
  EXPECT_FALSE(RequirementMatcher::Matches(row, dress));
  dress.Usage = std::string(Product::UsageContestAward);
  EXPECT_TRUE(RequirementMatcher::Matches(row, dress));
  row.DealId = 4;
  EXPECT_FALSE(RequirementMatcher::Matches(row, dress));
}

TEST(RequirementMatcher, CountsUpToTheQuantity) {
  const struct { int count, quantity; bool enough; } cases[] = {
      {2, 2, true}, {1, 2, false}, {0, -1, true}, {1, -1, false}, {0, 0, false}, {3, 0, false}, {0, -2, false}};
  for (const auto& test : cases) EXPECT_EQ(RequirementMatcher::IsEnough(test.count, test.quantity), test.enough);
}
