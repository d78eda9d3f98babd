#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "base/Format.h"
#include "base/Log.h"
#include "data/db/Brand.h"
#include "data/db/Level.h"
#include "data/db/Product.h"
#include "data/sqlite/SQLiteConnection.h"
#include "engine/files/Content.h"
#include "engine/files/Folders.h"
#include "tests/TemporaryFolder.h"
#include "tools/database/DatabaseManager.h"
#include "tools/database/TableImporter.h"

using namespace Tovani::KIV::DB;
using Tovani::Data::IDataAccessObjectExtensionMethods;

namespace {

TEST(CsvFile, ReadsWhatASpreadsheetWrites) {
  const CsvFile file = CsvFile::FromText("Words.csv",
      "\xEF\xBB\xBFImport,Text,Note\r\n\r\nY,\"a, \"\"b\"\"\nc\",\r\n\nN,  d,\"\",too much\nY,last");
  ASSERT_EQ(file.Rows().size(), 3u);
  EXPECT_EQ(file.Headers(), (std::vector<std::string>{"Import", "Text", "Note"}));
  using Cells = std::vector<std::optional<std::string>>;
  EXPECT_EQ(file.Rows()[0].Cells, (Cells{"Y", "a, \"b\"\nc", std::nullopt}));
  EXPECT_EQ(file.Rows()[1].Cells, (Cells{"N", "d", "", "too much"}));
  EXPECT_EQ(file.Rows()[2].Cells, (Cells{"Y", "last"}));
  EXPECT_EQ(file.Rows()[1].Line, 6);
}

TEST(CsvImporter, ReadsCellsTheSameEverywhere) {
  const auto whole = [](const char* cell) { return CsvImporter::GetRecordValue<int>(cell); };
  EXPECT_EQ(whole("1,200"), 1200);
  EXPECT_EQ(whole(" 7 "), 7);
  EXPECT_EQ(whole("12.9"), 12);
  EXPECT_EQ(whole("-3.5"), -3);
  EXPECT_EQ(whole(".5"), 0);
  EXPECT_EQ(whole("see #N/A"), 0);
  EXPECT_THROW(whole("abc"), std::invalid_argument);
  EXPECT_TRUE(CsvImporter::GetRecordValue<bool>("2"));
  EXPECT_FALSE(CsvImporter::GetRecordValue<bool>("-1"));
  EXPECT_EQ(CsvImporter::GetRecordValue<float>("2.5"), 2.5f);
  EXPECT_THROW(CsvImporter::GetRecordValue<float>(std::nullopt), std::invalid_argument);
  EXPECT_EQ(CsvImporter::GetRecordValue<DateTime>(std::nullopt), DateTime::Min());
}

// The game's own tables, to be spoilt.
class DatabaseBuilder : public testing::Test {
 protected:
  void SetUp() override {
    std::filesystem::copy(ContentFile("tables"), folder_ / "tables");
    Folders::Instance().ProjectData = folder_ / "tables";
  }
  void TearDown() override { Folders::Instance().ProjectData.clear(); }

  void Append(const std::string& table, const std::string& line) const {
    std::ofstream(folder_ / "tables" / ("KIV Balancing - " + table + ".csv"), std::ios::app) << line << '\n';
  }
  std::shared_ptr<SQLite::SQLiteConnection> Open() const { return std::make_shared<SQLite::SQLiteConnection>((folder_ / "app.db").string()); }

  TemporaryFolder folder_;
  DatabaseManager databases_;
};

TEST_F(DatabaseBuilder, MarksProductsWithTheirUses) {
  Append("Brand", "y,900,Imported,1,1");
  Append("Brand", "Yes,901,Not marked,1,1");
  databases_.CreateAppDb(folder_ / "app.db");
  const auto app = Open();
  const auto contents = app->Query<Product>("select * from product where product_id in (select product_id from deal_content)");
  ASSERT_FALSE(contents.empty());
  for (const auto& product : contents) {
    EXPECT_TRUE(product->IsUsageDealProduct());
    EXPECT_GT(product->DealId, 0);
    EXPECT_GT(product->Amount, 0);
    EXPECT_GT(product->Beauty, 0);
  }
  EXPECT_EQ(app->ExecuteScalar<std::string>("select display_name from brand where brand_id = 900"), "Imported");
  EXPECT_EQ(app->Table<Brand>().Where<&Brand::BrandId>(901).Count(), 0);
}

TEST_F(DatabaseBuilder, LeavesOutABadRowOnlyWhereOthersCanDoWithoutIt) {
  std::vector<std::string> errors;
  LogHook hook([&](LogType type, std::string_view text) { if (type == LogType::Error) errors.emplace_back(text); });
  Append("Level", "Y,77,abc,1,1,1,1");
  databases_.CreateAppDb(folder_ / "app.db");
  EXPECT_EQ(Open()->Table<Level>().Where<&Level::LevelId>(77).Count(), 0);
  ASSERT_EQ(errors.size(), 2u);
  EXPECT_EQ(errors[0], "Level: 77");
  EXPECT_THAT(errors[1], testing::HasSubstr("KIV Balancing - Level.csv, line "));
  EXPECT_THAT(errors[1], testing::HasSubstr("column TotalXp: ParseInt failed: abc"));

  Append("Brand", "Y,many,Spoilt,1,1");
  Append("Brand", "Y,902,Spoilt,first,1");
  try {
    databases_.CreateAppDb(folder_ / "app.db");
    FAIL() << "A brand without a number was taken.";
  } catch (const std::exception& error) {
    EXPECT_THAT(error.what(), testing::HasSubstr("column BrandId: ParseInt failed: many\nKIV Balancing - Brand.csv, line "));
    EXPECT_THAT(error.what(), testing::HasSubstr("column Order: ParseInt failed: first"));
  }
  EXPECT_GT(Open()->Table<Level>().Count(), 0) << "The old database is gone.";
}

TEST_F(DatabaseBuilder, TakesTheTextsOfOneLanguage) {
  using Tovani::KIV::Localization::LanguageInfo;
  const auto title = [&](SystemLanguage language, const char* table, const char* column) {
    databases_.CreateLocalizationDb(folder_ / "app.db", {language, "", ""});
    return Open()->ExecuteScalar<std::string>(Format("select {0} from {1} limit 1", column, table));
  };
  EXPECT_EQ(title(SystemLanguage::English, "battle", "title"), title(SystemLanguage::Portuguese, "battle", "title"));
  EXPECT_NE(title(SystemLanguage::English, "battle", "description"), title(SystemLanguage::Portuguese, "battle", "description"));
  EXPECT_NE(title(SystemLanguage::ChineseTraditional, "popup", "button_text"), "");
}

}  // namespace
