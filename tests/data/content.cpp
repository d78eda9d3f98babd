/*
 * Checks the finished catalogue row by row, so that a reference leading nowhere in the tables
 * shows up as a failed test. The fixture opens the databases and registers them, with the
 * challenge services, in the shared service manager. The tests then load whole tables and ask the
 * rows for their products, texts and requirements.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "base/Parse.h"
#include "challenges/BattleService.h"
#include "challenges/CareerService.h"
#include "challenges/RequestService.h"
#include "data/LocalizationService.h"
#include "data/db/AllRows.h"
#include "data/db/Product.h"
#include "tests/data/CatalogueFixture.h"

using namespace Tovani::KIV::DB;

namespace {

// The catalogue and the English texts that this build made from the game's tables.
struct Content : testing::Test {
  // The link leads to the running program on Linux. The first parent_path drops the program's name
  // and the second goes one folder up, so /build/tests/content gives /build/downloads/appdb/1.
  const std::filesystem::path folder =
      std::filesystem::canonical("/proc/self/exe").parent_path().parent_path() / "downloads/appdb/1";
  std::shared_ptr<AppDataService> catalogue = std::make_shared<AppDataService>(folder / "app.db");

  Content() {
    auto& services = ServiceManager::Instance();
    services.AppDataService = catalogue;
    services.LocalizationService = std::make_shared<LocalizationService>(folder / "en/language.db");
    services.BattleService = std::make_shared<BattleService>();
    services.CareerService = std::make_shared<CareerService>();
    services.RequestService = std::make_shared<RequestService>();
  }
  ~Content() { ServiceManager::Clear(); }

  template <class Row>
  std::vector<std::shared_ptr<Row>> All() {
    auto rows = catalogue->Connection->Table<Row>().ToList();
    // An empty table is itself a failure, since a loop over it would pass without checking a row.
    // An ASSERT can't be used in a function that returns a value.
    EXPECT_FALSE(rows.empty()) << NameOfType<Row>();
    return rows;
  }
};

}  // namespace

TEST_F(Content, ChallengesNameProductsAndTextsThatExist) {
  for (const auto& customer : All<AvatarCustomer>()) EXPECT_FALSE(customer->PresetProductList().empty()) << customer->CustomerId;
  for (const auto& request : All<Request>()) {
    EXPECT_FALSE(request->Title().empty() || request->Description().empty()) << request->RequestId;
    EXPECT_FALSE(request->PresetProduct().empty() || request->RequestRequirementList().empty()) << request->RequestId;
    for (const auto& requirement : request->RequestRequirementList()) EXPECT_NE(requirement->Description(), "");
  }
  for (const auto& battle : All<Battle>())
    EXPECT_FALSE(battle->Title().empty() || battle->BattleRequirementList().empty()) << battle->BattleId;
  for (const auto& career : All<Career>()) {
    EXPECT_FALSE(career->Title().empty() || career->CareerRequirementList().empty()) << career->CareerId;
    // Both sides must agree: without a category string there is no category, and with one there
    // must be. A name that leads nowhere gives true on the left and false on the right.
    EXPECT_EQ(career->PresetCategory().empty(), career->PresetCategoryString.value_or("").empty()) << career->CareerId;
    EXPECT_EQ(career->PresetProduct().empty(), career->PresetProductString.value_or("").empty()) << career->CareerId;
    for (const auto& hint : career->CareerHintList()) EXPECT_FALSE(hint->HintMessage().empty() || hint->CurrencyIcon().empty());
  }
}

TEST_F(Content, OffersHoldWhatTheyPromise) {
  for (const auto& theme : All<DealTheme>())
    EXPECT_GT(theme->ItemCount() + theme->Gem + theme->Cash + theme->Ticket, 0) << theme->DealThemeId;
  for (const auto& deal : All<Deal>()) {
    EXPECT_TRUE(deal->DealTheme()) << deal->DealId;
    EXPECT_EQ(deal->PreviewProduct() != nullptr, deal->PreviewProductId > 0) << deal->DealId;
    EXPECT_EQ(int(deal->DealProducts().size()), deal->ItemCount) << deal->DealId;
    // The first character is taken for the currency sign, so "$4.99" is read as 4.99. A price that
    // can't be parsed counts as 0 and fails.
    EXPECT_GT(ParseFloat(deal->Price->substr(1)).value_or(0), 0) << deal->DealId;
  }
  for (const auto& pack : All<IAPPack>())
    EXPECT_FALSE(pack->LName().empty() || pack->IAPPackContent().empty()) << pack->IAPPackId;
  for (const auto& goal : All<ContestGoal>())
    EXPECT_FALSE(goal->Title().empty() || goal->RewardText().empty()) << goal->ContestGoalId;
  for (const auto& offer : All<Convertion>())
    EXPECT_FALSE(offer->SourceTypeEnumCurrencyIcon().empty() || offer->TargetCurrencyIcon().empty()) << offer->ConvertionId;
  // A popup may lack its title or its text, but not both, hence && instead of ||.
  for (const auto& popup : All<Popup>()) EXPECT_FALSE(popup->Title().empty() && popup->Text().empty()) << *popup->Tag;
}
