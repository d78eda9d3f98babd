/*
 * Follows the way from CSV tables to SQLite databases, from small parts to whole builds. The first
 * tests split text into cells and turn cells into values, the next run single importers on a few
 * lines, and the last build databases from a copy of the game's tables. Both fixtures point the
 * global ProjectData folder at a temporary one and must clear it again, because it outlives the
 * test. Faults are read from exceptions or, through a LogHook, from the log.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "base/Format.h"
#include "base/Log.h"
#include "base/io/WholeFile.h"
#include "data/db/Brand.h"
#include "data/db/Level.h"
#include "data/db/Product.h"
#include "data/sqlite/SQLiteConnection.h"
#include "engine/files/Content.h"
#include "engine/files/Folders.h"
#include "tests/TemporaryFolder.h"
#include "tools/database/DatabaseManager.h"
#include "tools/database/InitialBundleImporter.h"
#include "tools/database/ItemImporter.h"
#include "tools/database/ProductImporter.h"

using namespace Tovani::KIV::DB;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

TEST(CsvFile, ReadsWhatASpreadsheetWrites) {
  // The text mixes a byte order mark, both kinds of line end, blank lines, and a quoted cell that
  // holds a comma, doubled quotes and a line break. None of the blank lines becomes a row, so
  // three rows remain.
  const CsvFile file = CsvFile::FromText("Words.csv",
      "\xEF\xBB\xBFImport,Text,Note\r\n\r\nY,\"a, \"\"b\"\"\nc\",\r\n\nN,  d,\"\",too much\nY,last\n");
  ASSERT_EQ(file.Rows().size(), 3u);
  EXPECT_EQ(file.Headers(), (std::vector<std::string>{"Import", "Text", "Note"}));
  using Cells = std::vector<std::optional<std::string>>;
  // An unquoted empty cell has no value, while the quoted one in the next row is an empty string.
  // Blanks before an unquoted cell are dropped.
  EXPECT_EQ(file.Rows()[0].Cells, (Cells{"Y", "a, \"b\"\nc", std::nullopt}));
  // Rows keep their own length: this one has a cell more than the headers, and the next has one
  // less.
  EXPECT_EQ(file.Rows()[1].Cells, (Cells{"N", "d", "", "too much"}));
  EXPECT_EQ(file.Rows()[2].Cells, (Cells{"Y", "last"}));
  EXPECT_EQ(file.Rows()[1].Line, 6);
}

TEST(CsvFile, SaysWhatIsWrongWithADamagedTable) {
  // The first entry fixes the element type, so the others can be plain braces. An open quote is
  // reported at the line where it begins, not at the end of the text. The fifth table stops after
  // two of three cells without a line end.
  for (const auto& [text, fault] : {std::pair{"Import\nY,\"open,1\nY,2\n", "Words.csv, line 2: a quote is never closed"},
                                    {"Import\nY\nY,\"a\" b,1\n", "Words.csv, line 3: text behind a quoted cell"},
                                    {"Import;Text\nY;a\n", "Words.csv: cells must be separated by commas"},
                                    {"Import,Text\nY,a\nY,caf\xE9\n", "Words.csv, line 3: this is no UTF-8 text"},
                                    {"Import,Text,Note\nY,a,b\nY,a", "Words.csv, line 3: the table ends in the middle of a line"},
                                    {"\n", "Words.csv is empty"}}) {
    try {
      CsvFile::FromText("Words.csv", text);
      // Reached only when the damaged text was accepted without an exception.
      ADD_FAILURE() << text;
    } catch (const std::runtime_error& error) {
      EXPECT_STREQ(error.what(), fault);
    }
  }
}

TEST(CsvImporter, ReadsCellsTheSameEverywhere) {
  const auto whole = [](const char* cell) { return CsvImporter::GetRecordValue<int>(cell); };
  EXPECT_EQ(whole("1,200"), 1200);
  EXPECT_EQ(whole(" 7 "), 7);
  // Fractions are cut toward zero, not rounded: 12.9 gives 12 and -3.5 gives -3.
  EXPECT_EQ(whole("12.9"), 12);
  EXPECT_EQ(whole("-3.5"), -3);
  EXPECT_EQ(whole(".5"), 0);
  // A spreadsheet error counts as 0 even with other text around it, whereas plain text such as
  // "abc" throws.
  EXPECT_EQ(whole("see #N/A"), 0);
  EXPECT_THROW(whole("abc"), std::invalid_argument);
  EXPECT_TRUE(CsvImporter::GetRecordValue<bool>("2"));
  // It is the sign that decides and not merely being nonzero: 2 is true, -1 is false.
  EXPECT_FALSE(CsvImporter::GetRecordValue<bool>("-1"));
  EXPECT_EQ(CsvImporter::GetRecordValue<float>("2.5"), 2.5f);
  EXPECT_THROW(CsvImporter::GetRecordValue<float>(std::nullopt), std::invalid_argument);
  const auto date = [](const std::optional<std::string>& cell) { return CsvImporter::GetRecordValue<DateTime>(cell); };
  // A missing date becomes the earliest one, unlike a missing number, which throws.
  EXPECT_EQ(date(std::nullopt), DateTime::Min());
  // In the form with slashes the month comes first, so 3/9 is the ninth of March. Leading zeros
  // and seconds are optional there.
  for (const char* cell : {"2026-03-09 17:05:00", "3/9/2026 17:05", "03/09/2026 17:05:00"})
    EXPECT_EQ(date(cell), DateTime::Of(2026, 3, 9, 17, 5));
  EXPECT_EQ(date("3/9/2026"), DateTime::Of(2026, 3, 9));
  // The year needs four digits, and nothing may follow the date except a time.
  for (const char* cell : {"soon", "3/9/2026 x", "3/9/26", "3/9"}) EXPECT_THROW(date(cell), std::invalid_argument) << cell;
}

// Importers with a table of a few lines. Nothing is stored.
struct SmallTable : testing::Test {
  TemporaryFolder folder;
  // The body runs before the members are destroyed, so the global path is cleared while the folder
  // object still exists.
  ~SmallTable() { Folders::Instance().ProjectData.clear(); }

  template <class Importer, class Context>
  auto Import(const char* lines, Context context) {
    Folders::Instance().ProjectData = folder;
    // The stream is a temporary that closes at the end of this statement. The lines are therefore
    // in the file before the importer reads it.
    std::ofstream(folder / "table.csv") << lines;
    Importer importer("table.csv", std::move(context));
    importer.Import();
    // The importer ends with this call, so its rows are moved out. A member is not moved on return
    // by itself, hence the explicit move.
    return std::move(importer.Imported);
  }
};

// Texture 10 has the layers 5 and 6, so item 1 takes them and fills up with zeros. Texture 11 has
// none, so item 2 falls back on shape 20 and gets the first four of its five layers. The render
// queue 3000 is filed under 7, a layer of the shape and not of texture 10, yet item 1 gets it too.
// The JSON item has neither layers nor a queue.
TEST_F(SmallTable, AnItemLiesOnTheLayersOfItsTextureBeforeThoseOfItsShape) {
  const auto items = Import<ItemImporter>(
      "Import,ItemId,CategoryId,AssetType,AppLibrary3dAssetId,AppLibrary3dTextureId,AppLibrary3dTemplateId,JsonType,JsonData\n"
      "Y,1,12,ozu,1,10,20,none,\nY,2,12,ozu,2,11,20,none,\nY,3,12,json,0,0,0,face_shape,{\\a\\:1}\n",
      ItemLayers{{{10, {5, 6}}}, {{20, {7, 8, 9, 10, 11}}}, {{7, 3000}}});
  const auto layers = [](const Item& item) {
    return std::vector{item.ConflictLayerId1, item.ConflictLayerId2, item.ConflictLayerId3, item.ConflictLayerId4, item.RenderQueue};
  };
  EXPECT_THAT(layers(*items.at(0)), ElementsAre(5, 6, 0, 0, 3000));
  EXPECT_THAT(layers(*items.at(1)), ElementsAre(7, 8, 9, 10, 3000));
  EXPECT_THAT(layers(*items.at(2)), ElementsAre(0, 0, 0, 0, 0));
  // In the table a backslash stands for each double quote of the JSON, which spares the cell the
  // doubling of quotes.
  EXPECT_EQ(items.at(2)->JsonData, "{\"a\":1}");
}

TEST_F(SmallTable, AProductTakesItsPriceUsesAndTagsFromOtherTables) {
  ProductContext others;
  // These maps stand in for the other tables: category 14 belongs to meta category 2, product 1 is
  // in deal 40, and item 8 is a JSON item. Colours and features are looked up by name and stored
  // as ids.
  others.MetaCategories = {{14, 2}};
  others.Deals = {{1, 40}};
  others.JsonItems = {8};
  others.Colors = {{"Red", 3}, {"Gold", 7}};
  others.Features = {{"Lace", 4}};
  others.Uses = {{Product::UsageContestAward, {1, 2}}, {Product::UsageDealProduct, {1}}, {Product::UsageIAPPackProduct, {1}}};
  std::vector<std::string> errors;
  const LogHook hook([&](LogType type, std::string_view text) { if (type == LogType::Error) errors.emplace_back(text); });
  // Rows 1 to 3 are good and differ in currency, category and item. Rows 4 to 6 each have one
  // fault: an unknown feature, no beauty, and a beauty that is no number.
  const auto products = Import<ProductImporter>(
      "Import,ProductId,ItemId,CategoryId,CurrencyTypeString,CoinCost,GemCost,Beauty,Color1,Color2,Feature1\n"
      "Y,1,8,14,GemPrice,500,30,85%,Red,Gold,Lace\nY,2,9,14,Coin,500,30,5,,,\nY,3,9,74,,500,30,5,,,\n"
      "Y,4,9,1,Coin,1,1,5,,,Tweed\nY,5,9,1,Coin,1,1,,,,\nY,6,9,1,Coin,1,1,much,,,\n", others);
  ASSERT_EQ(products.size(), 3u);
  const Product &first = *products[0], &second = *products[1], &third = *products[2];
  EXPECT_EQ(first.Usage, "<contest_award><deal_product><iap_pack>");
  EXPECT_EQ(first.ColorTags, "<3><7>");
  EXPECT_EQ(first.FeatureTags, "<4>");
  EXPECT_THAT((std::vector{first.DealId, first.MetaCategoryId, first.Beauty}), ElementsAre(40, 2, 85));
  // The currency picks the cost column: GemPrice takes 30 from GemCost, Coin takes 500 from
  // CoinCost, and without a currency the amount is 0.
  EXPECT_THAT((std::vector{first.Amount, second.Amount, third.Amount}), ElementsAre(30, 500, 0));
  // Product 1 gets its type from the JSON item 8. Products 2 and 3 share item 9, so it is category
  // 74 that makes the third a face animation.
  EXPECT_THAT((std::vector{first.AssetTypeString, second.AssetTypeString, third.AssetTypeString}),
              ElementsAre("jsonType", "", "faceAnimationType"));
  // Without uses or colours the fields have no value at all, rather than an empty string.
  EXPECT_FALSE(third.Usage || third.ColorTags);
  // A bad row is left out and leaves two errors, one with its id and one with the column and
  // reason. The rows after it are still read.
  EXPECT_THAT(errors, ElementsAre("Product import have exception ProductId:4",
                                  HasSubstr("column Feature1: ProductId: 4 - FeatureTag does not exist: Tweed"),
                                  "Product import have exception ProductId:5", HasSubstr("column Beauty: a product needs a beauty"),
                                  "Product import have exception ProductId:6", HasSubstr("column Beauty: ParseInt failed: much")));
}

// The game's own tables, to be spoilt.
class DatabaseBuilder : public testing::Test {
 protected:
  void SetUp() override {
    // The tests append to the tables, so they work on a copy. Without options, copy takes the
    // files that lie directly in the folder and no subfolders.
    std::filesystem::copy(ContentFile("tables"), folder_ / "tables");
    Folders::Instance().ProjectData = folder_ / "tables";
  }
  void TearDown() override { Folders::Instance().ProjectData.clear(); }

  std::filesystem::path File(const std::string& table) const { return folder_ / "tables" / ("KIV Balancing - " + table + ".csv"); }
  // The new lines go right behind the last byte, so the table must end with a line break. One is
  // added at the end, so the argument needs none.
  void Append(const std::string& table, const std::string& lines) const { std::ofstream(File(table), std::ios::app) << lines << '\n'; }

  // What a build says of some more lines; nothing when it goes through.
  std::string ErrorFor(const std::string& table, const std::string& lines) {
    // The old contents are put back after the build, whether it failed or not, so that one call's
    // fault can't show up in the next.
    const auto before = ReadWholeFile(File(table)).value();
    Append(table, lines);
    std::string said;
    try {
      DatabaseManager::CreateAppDb(folder_ / "app.db");
    } catch (const std::exception& error) {
      said = error.what();
    }
    WriteWholeFile(File(table), before);
    return said;
  }
  std::shared_ptr<SQLite::SQLiteConnection> Open() const {
    return std::make_shared<SQLite::SQLiteConnection>((folder_ / "app.db").string());
  }

  TemporaryFolder folder_;
};

TEST(DatabaseManager, SaysATableAsStatements) {
  const auto make = [](SQLite::SQLiteConnection& db) { db.Execute("create table word(id integer, \"order\" varchar)"); };
  SQLite::SQLiteConnection from(":memory:"), to(":memory:");
  make(from), make(to);
  EXPECT_EQ(DatabaseManager::exportQuery("word", from), "");
  from.Execute("insert into word values (1, 'it''s'), (2, null)");
  // Values are written as quoted text, a null as an empty string, and a quote inside a value is
  // doubled. Column names are quoted because one of them, order, is an SQL keyword.
  EXPECT_EQ(DatabaseManager::exportQuery("word", from), "INSERT INTO word (\"id\",\"order\") VALUES ('1','it''s'),('2','');\n");
  // Together with the two rows above this makes 501, one more than a single INSERT holds.
  for (int i = 3; i <= 501; ++i) from.Execute("insert into word values (?, 'more')", i);
  const std::string sql = DatabaseManager::exportQuery("word", from);
  // Adding 1 leaves the line break with the first statement. If there were no second one, npos + 1
  // would be 0, the first part would be empty and the count below would fail.
  const std::size_t second = sql.find("\nINSERT") + 1;
  to.Execute(sql.substr(0, second));
  EXPECT_EQ(to.ExecuteScalar<int>("select count(*) from word"), 500);
  to.Execute(sql.substr(second));
  // The sum of 1 to 501 also shows that the quoted ids are numbers again, thanks to the integer
  // type of the column.
  EXPECT_EQ(to.ExecuteScalar<int>("select sum(id) from word"), 501 * 502 / 2);
  EXPECT_THROW(DatabaseManager::exportQuery("none", from), std::invalid_argument);
}

TEST_F(DatabaseBuilder, MarksProductsWithTheirUses) {
  // The import mark may be "y" or "Y" but not "Yes", so brand 901 stays out. The formula error in
  // 902 leaves a warning that names the Brand table.
  Append("Brand", "y,900,Imported,1,1");
  Append("Brand", "Yes,901,Not marked,1,1");
  Append("Brand", "Y,902,Formula,#REF!,1");
  // The two goals differ only in their id. Product 1 must end up marked as a goal product, and the
  // warning about its second use names 90, the first goal.
  Append("ContestGoal", "Y,90,0,0,0,1,0,0,1,1\nY,91,0,0,0,1,0,0,1,1");
  std::vector<std::string> warnings;
  const LogHook hook([&](LogType type, std::string_view text) { if (type == LogType::Warning) warnings.emplace_back(text); });
  DatabaseManager::CreateAppDb(folder_ / "app.db");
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
  EXPECT_TRUE(app->Table<Product>().Where<&Product::ProductId>(1).FirstOrDefault()->IsUsageGoalProduct());
  EXPECT_THAT(warnings, testing::Contains("product id: 1 already in deal: 90"));
  EXPECT_THAT(warnings, testing::Contains(HasSubstr("KIV Balancing - Brand.csv, line ")).Times(1));
}

TEST_F(DatabaseBuilder, NamesTheFilesThatComeWithTheGame) {
  std::vector<std::string> warnings;
  const LogHook hook([&](LogType type, std::string_view text) { if (type == LogType::Warning) warnings.emplace_back(text); });
  DatabaseManager::CreateAppDb(folder_ / "app.db");
  // The list is replaced after the build, so the build still sees the game's own one, and the
  // paths are then looked up in the finished database. Table names and tags match in either case.
  // The row marked N is passed over in silence, while a table and tag that have no path leave a
  // warning.
  WriteWholeFile(File("InitialBundle"), "Import,InitialBundleId,Table,PrimaryKey,Tag\n"
                                        "Y,1,Product,4,\"thumbnail, Ozu\"\nY,2,product,409,ozu\nN,3,brand,2,thumbnail\n"
                                        "Y,4,brand,3,thumbnail\nY,5,brand,3,ozu\nY,6,deal,1,thumbnail\n");
  // Drops what the build itself warned of, since the list is compared as a whole below.
  warnings.clear();
  std::vector<std::string> files;
  for (const auto& row : InitialBundleImporter().GetInitialBundleList(folder_ / "app.db"))
    files.insert(files.end(), row->FilePath.begin(), row->FilePath.end());
  EXPECT_THAT(files, ElementsAre(HasSubstr("3DPackages/Asset/"), HasSubstr("3DPackages/Material/"),
                                 "3DPackages/Animation/animation.409.ozu", "Images/2x/Brand/3.etc2.pvr"));
  EXPECT_THAT(warnings, ElementsAre("Path not defined: table:brand, tag:ozu, id:3", "Path not defined: table:deal, tag:thumbnail, id:1"));
}

TEST_F(DatabaseBuilder, LeavesOutABadRowOnlyWhereOthersCanDoWithoutIt) {
  std::vector<std::string> errors;
  LogHook hook([&](LogType type, std::string_view text) { if (type == LogType::Error) errors.emplace_back(text); });
  // This line stays in the table for the later builds too. A bad level is logged and left out, so
  // those builds still get as far as the faults they are given.
  Append("Level", "Y,77,abc,1,1,1,1");
  DatabaseManager::CreateAppDb(folder_ / "app.db");
  EXPECT_EQ(Open()->Table<Level>().Where<&Level::LevelId>(77).Count(), 0);
  ASSERT_EQ(errors.size(), 2u);
  EXPECT_EQ(errors[0], "Level: 77");
  EXPECT_THAT(errors[1], HasSubstr("KIV Balancing - Level.csv, line "));
  EXPECT_THAT(errors[1], HasSubstr("column TotalXp: ParseInt failed: abc"));

  // Bad brands stop the build, but not at the first one: the message holds the faults of both
  // rows, one per line.
  const std::string brands = ErrorFor("Brand", "Y,many,Spoilt,1,1\nY,902,Spoilt,first,1");
  EXPECT_THAT(brands, HasSubstr("column BrandId: ParseInt failed: many\nKIV Balancing - Brand.csv, line "));
  EXPECT_THAT(brands, HasSubstr("column Order: ParseInt failed: first"));
  // An id is read more strictly than an ordinary number: 1000.5 is refused here, while a plain int
  // cell would be cut to 1000. The code "#804000" fails because the # makes it seven characters.
  const std::tuple<const char*, const char*, const char*> faults[] = {
      {"ColorTag", "Y,900,Red,FF0000", "column DisplayName: the name \"Red\" is empty or taken"},
      {"ColorTag", "Y,900,Mud,#804000", "column RGBCode: RGB Code format error: not 6 characters ->900"},
      {"Item", "Y,1000.5,1,ozu,1,1,1,0,none,", "column ItemId: ParseInt failed: 1000.5"},
      {"Item", "Y,1000,1,ozu,0,1,1,0,none,", "column AppLibrary3dAssetId: AppLibrary3DAssetId(OzuAssetId) can't be 0"},
      {"Battle", "Y,x1,0,0,0,1,1", "column BattleId: ParseInt failed: x1"}};
  for (const auto& [table, line, fault] : faults) EXPECT_THAT(ErrorFor(table, line), HasSubstr(fault));
  // The failed builds had the same target file, so a database that still has levels shows that
  // they left the earlier one in place.
  EXPECT_GT(Open()->Table<Level>().Count(), 0) << "The old database is gone.";
}

TEST_F(DatabaseBuilder, TakesTheTextsOfOneLanguage) {
  using Tovani::KIV::Localization::LanguageInfo;
  // Each call builds the texts of one language into app.db, where Open finds them, and returns a
  // copy of one cell. Two calls in one comparison therefore don't disturb each other.
  const auto title = [&](SystemLanguage language, const char* table, const char* column) {
    DatabaseManager::CreateLocalizationDb(folder_ / "app.db", {language, "", ""});
    return Open()->ExecuteScalar<std::string>(Format("select {0} from {1} limit 1", column, table));
  };
  EXPECT_EQ(title(SystemLanguage::English, "battle", "title"), title(SystemLanguage::Portuguese, "battle", "title"));
  EXPECT_NE(title(SystemLanguage::English, "battle", "description"), title(SystemLanguage::Portuguese, "battle", "description"));
  EXPECT_NE(title(SystemLanguage::ChineseTraditional, "popup", "button_text"), "");
}

}  // namespace
