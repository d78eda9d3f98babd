#include "challenges/CareerInfoPanelView.h"
#include "challenges/CareerResultPanelView.h"
#include "challenges/CareerService.h"
#include "data/db/Career.h"
#include "data/db/CareerCondition.h"
#include "data/db/ColorTag.h"
#include "data/db/FeatureTag.h"
#include "shell/ResourcesManager.h"
#include "tests/data/CatalogueFixture.h"

using namespace Tovani::KIV::DB;

namespace {

// Three stages, and a dress and a hat to pass them in.
struct Careers : CatalogueFixture {
  std::shared_ptr<CareerService> careers = std::make_shared<CareerService>();
  static constexpr int Dress = 11, Hat = 12, Sold = 99;

  Careers() {
    Service<CareerService>() = careers;
    auto& tables = *service->Connection;
    tables.CreateTable<Career>(), tables.CreateTable<CareerCondition>(), tables.CreateTable<ColorTag>(), tables.CreateTable<FeatureTag>();
    for (const int id : {1, 2, 3}) Add<Career>([&](Career& row) { row.CareerId = id; });
    Add<ColorTag>([](ColorTag& tag) { tag.ColorTagId = 7; });
    Add<Product>([](Product& row) { row.ProductId = Dress, row.CategoryId = 1, row.Beauty = 10, row.ColorTags = "<7>"; });
    Add<Product>([](Product& row) { row.ProductId = Hat, row.CategoryId = 2, row.Beauty = 20; });
  }
  void AddPoints(int category, int color, int score) {
    const int id = service->Connection->Table<CareerCondition>().Count() + 1;
    Add<CareerCondition>([&](auto& row) {
      row.CareerConditionId = id, row.CareerId = 1, row.CategoryId = category, row.ColorId = color, row.Score = score;
    });
  }
  std::shared_ptr<CareerInfo> Submit(std::vector<int> worn) {
    const auto info = careers->GetCareer(1)->CareerInfo();
    info->WearIdList = std::move(worn);
    info->Status = CareerStatus::SUBMITED;
    return info;
  }
};

}  // namespace

TEST_F(Careers, JudgeBeautyByItsMeanAndAddPointsForEachThingThatFits) {
  AddPoints(1, 7, 9);   // the dress, for its colour
  AddPoints(2, 7, 90);  // no hat is of that colour
  AddPoints(0, 0, 3);   // whatever she wears
  const struct { std::vector<int> worn; float score, star; int rank; } cases[] = {
      {{Dress, Hat}, 65, 3.3f, 1460}, {{Hat}, 61.5f, 3.1f, 1604}, {{Hat, Sold}, 61.5f, 3.1f, 1604},
      {{Sold}, 50, 3, 2000}, {{}, 50, 3, 2000}};
  for (const auto& test : cases) {
    const auto info = Submit(test.worn);
    careers->CompleteCareer(*careers->GetCareer(1));
    EXPECT_FLOAT_EQ(info->Score, test.score);
    EXPECT_FLOAT_EQ(info->Star, test.star);
    EXPECT_EQ(info->GetRank(), test.rank);
  }
}

TEST(CareerStars, AreRoundedToTenthsAwayFromZero) {
  for (const auto& [score, star] : {std::pair{50.f, 3.f}, {62.f, 3.1f}, {69.f, 3.5f}, {75.f, 3.8f}, {89.9f, 4.5f}, {99.f, 4.9f}})
    EXPECT_FLOAT_EQ(CareerService::GetStar(score), star) << score;
}

TEST_F(Careers, GoOnWithTheNextStageAndCountEachStarOnce) {
  const auto career = careers->GetCareer(1);
  player.SetWaitingResultChallengeCount(1);
  const auto complete = [&](int points) {
    service->Connection->Execute("delete from career_condition");
    AddPoints(0, 0, points);
    return careers->CompleteCareer(*career);
  };
  const auto info = Submit({Dress});
  EXPECT_EQ(complete(20), 3);
  EXPECT_EQ(careers->GetCareer(2)->CareerInfo()->Status, CareerStatus::STARTED);
  EXPECT_EQ(careers->GetCareer(3)->CareerInfo()->Status, CareerStatus::LOCK);
  EXPECT_EQ(player.WaitingResultChallengeCount(), 0);
  EXPECT_EQ(complete(90), 0) << "completed already";

  careers->RedoCareer(*career);
  EXPECT_EQ(complete(90), 2) << "only what is better";
  EXPECT_EQ(player.CompletedCareer(), 1);
  Submit({Dress});
  EXPECT_EQ(complete(0), 0);
  EXPECT_FLOAT_EQ(info->Star, 3);
  EXPECT_EQ(player.TotalCareerStar(), 5);
  EXPECT_EQ(player.CompletedCareer(), 2);
  EXPECT_EQ(careers->GetCareer(2)->CareerInfo()->Status, CareerStatus::STARTED);

  EXPECT_EQ(careers->CompleteCareer(*careers->GetCareer(3)), 3) << "the last one has none after it";
}

// Her photos stay where they were taken.
TEST_F(Careers, ShowThePlaceWhereThePhotoIsMissing) {
  const CareerInfo info{.CareerId = 1, .ImagePath = "users/ann/career/1.jpg"};
  EXPECT_EQ(careers->PhotoOf(info), careers->GetCareer(1)->FashionPath());
  ResourcesManager::CreateMemoryStream(info.ImagePath, Bytes(1));
  EXPECT_EQ(careers->PhotoOf(info), info.ImagePath);
}

TEST_F(Careers, SayWhatWasCollected) {
  for (const bool wasPaid : {false, true}) {
    careers->GetCareer(1)->CareerInfo()->IsRewarded = wasPaid;
    CareerInfoPanelViewModel panel;
    panel.Init(careers->GetCareer(1));
    for (const auto& prize : panel.CRVM()) EXPECT_EQ(prize->Score == "Collected" && prize->IsMetReq, wasPaid);
  }
}

TEST_F(Careers, OweTheCoinsOfNewStarsOnce) {
  Submit({Dress});
  for (int i = 0; i < 2; ++i) CareerResultPanelViewModel().Init(*careers->GetCareer(1));
  ASSERT_EQ(player.OwedRewards.size(), 1u);
  EXPECT_EQ(player.OwedRewards[0].Amount, 300);
}
