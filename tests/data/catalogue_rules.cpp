#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/io/WholeFile.h"
#include "data/LocalizationService.h"
#include "engine/files/Content.h"
#include "engine/files/Folders.h"
#include "tests/TemporaryFolder.h"
#include "tools/catalogue/Rules.h"
#include "tools/database/DatabaseManager.h"

namespace {

// The game's own catalogue, to be spoilt.
class CatalogueRules : public testing::Test {
 protected:
  void SetUp() override {
    for (const char* part : {"tables", "icons.json", "remote_config.json"}) std::filesystem::copy(ContentFile(part), folder_ / part);
  }
  void TearDown() override { Folders::Instance().ProjectData.clear(); }

  void Replace(const std::string& file, std::string_view from, std::string_view to) {
    std::string text = ReadWholeFile(folder_ / file).value();
    const std::size_t at = text.find(from);
    ASSERT_NE(at, text.npos) << file << " has no " << from;
    WriteWholeFile(folder_ / file, text.replace(at, from.size(), to));
  }

  std::vector<std::string> Check() {
    Folders::Instance().ProjectData = folder_ / "tables";
    DatabaseManager databases;
    databases.CreateAppDb(folder_ / "app.db");
    databases.CreateLocalizationDb(folder_ / "en/language.db", LocalizationService::SupportLanguages().front());
    return CheckCatalogue(folder_, folder_);
  }

  TemporaryFolder folder_;
};

TEST_F(CatalogueRules, NameWhatIsBroken) {
  const struct { std::string File, From, To, Finding; } faults[] = {
      {"KIV Balancing - Career.csv", "Y,5,70,", "Y,5,7070,", "Career 5: RewardProductId is 7070, and there is no such Product"},
      {"KIV Balancing - AvatarCustomer.csv", "\"\"393\"\"", "\"\"39333\"\"",
       "AvatarCustomer 1: PresetProduct is 39333, and there is no such Product"},
      {"KIV Balancing - BookOfTreasureContent.csv", "4,502,", "4,999,", "BookOfTreasureContent 4: RewardContentId is 999, and there is no such Product"},
      {"KIV Localization - Battle.csv", "紅毯很短", "", "Battle 1: Title is missing in zh-TW"},
      {"KIV Localization - GlobalNaming.csv", "Dia {0}", "Dia", "GlobalNaming 246: Text in BRPT shows other values than in English: Dia"},
      {"KIV Localization - Brand.csv", "Y,3,", "N,3,", "Brand 3: has no texts"},
  };
  for (const auto& fault : faults) Replace("tables/" + fault.File, fault.From, fault.To);
  std::vector<std::string> expected;
  for (const auto& fault : faults) expected.push_back(fault.Finding);
  EXPECT_THAT(Check(), testing::UnorderedElementsAreArray(expected));
}

}  // namespace
