#include <gmock/gmock.h>

#include <atomic>
#include <thread>

#include "base/Log.h"
#include "data/LocalizationService.h"
#include "data/localization/AllRows.h"
#include "data/sqlite/SQLiteConnection.h"
#include "shell/GameManager.h"
#include "tests/NewRegistry.h"
#include "ui/UIViewController.h"

using namespace Tovani::KIV::Localization;
using testing::ElementsAre;

namespace {

// A language with a few texts, open as the game's own.
struct Texts : testing::Test, NewRegistry {
  SQLite::SQLiteConnection tables{(folder / "language.db").string()};
  std::shared_ptr<LocalizationService> service;

  Texts() {
    CreateTables<Product, Brand, Category, ColorTag, FeatureTag, GlobalNaming, Career, Reward>();
    Add("DayShort", "d");
    Add("HourShort", "h");
    Add("MinuteShort", "m");
    Add("SecondShort", "s");
    Add("ExpiringSoon", "soon");
    service = std::make_shared<LocalizationService>((folder / "language.db").string());
    Service<LocalizationService>() = service;
  }

  template <class... Rows> void CreateTables() { (tables.CreateTable<Rows>(), ...); }
  void Add(const char* tag, std::optional<std::string> text) {
    GlobalNaming row;
    row.GlobalNamingId = tables.Table<GlobalNaming>().Count() + 1;
    row.Tag = tag;
    row.Text = std::move(text);
    tables.Insert(row);
  }
};

}  // namespace

TEST_F(Texts, AreReadOnceAndAMissingOneIsItsTag) {
  Add("Brand", "House");
  Add("more", std::nullopt);
  Add("It's", "quoted");
  std::vector<std::string> warnings;
  const LogHook hook([&](LogType type, std::string_view text) { if (type == LogType::Warning) warnings.emplace_back(text); });
  GameManager::DebugMode = true;
  EXPECT_EQ(service->GlobalNamingText.Brand(), "House");
  EXPECT_EQ(service->GlobalNamingText.more(), "");
  EXPECT_EQ(service->GlobalNamingText.Rented(), "Rented");
  EXPECT_EQ(service->GetGlobalNamingByTag("It's"), "quoted");
  EXPECT_EQ(service->GetGlobalNamingByTag("' or 1=1 --"), "' or 1=1 --");
  tables.Execute("delete from global_naming");
  EXPECT_EQ(service->GlobalNamingText.Brand(), "House");
  EXPECT_EQ(service->GlobalNamingText.Rented(), "Rented");
  GameManager::DebugMode = false;
  EXPECT_THAT(warnings, ElementsAre("tag \"Rented\" not found.", "tag \"' or 1=1 --\" not found."));
}

TEST_F(Texts, AScreenReadsThoseOfTheLanguageThatIsOpen) {
  EXPECT_EQ(BaseViewModel::GlobalNamingText()->DayShort(), "d");
  Service<LocalizationService>() = nullptr;
  EXPECT_EQ(BaseViewModel::GlobalNamingText()->DayShort(), "DayShort");
}

TEST_F(Texts, NamesAndRowsAreFoundById) {
  tables.Execute("insert into product values (3, 'Silk dress'), (4, null)");
  tables.Execute("insert into career(career_id, title) values (7, 'Model')");
  EXPECT_EQ(service->GetProductName(3), "Silk dress");
  EXPECT_EQ(service->GetProductName(4), "");
  EXPECT_EQ(service->GetProductName(5), "");
  ASSERT_TRUE(service->GetCareerById(7));
  EXPECT_EQ(service->GetCareerById(7)->Title, "Model");
  EXPECT_FALSE(service->GetCareerById(8));
  EXPECT_THAT(service->GetReward(), testing::IsEmpty());
}

TEST_F(Texts, AnswerSeveralThreadsAtOnce) {
  tables.RunInTransaction([&] {
    for (int i = 0; i < 200; ++i) Add(("Tag" + std::to_string(i)).c_str(), "text " + std::to_string(i));
  });
  std::atomic<int> wrong = 0;
  std::vector<std::jthread> threads;
  for (int t = 0; t < 4; ++t)
    threads.emplace_back([&] {
      for (int i = 0; i < 200; ++i)
        if (service->GetGlobalNamingByTag("Tag" + std::to_string(i)) != "text " + std::to_string(i)) ++wrong;
    });
  threads.clear();
  EXPECT_EQ(wrong, 0);
}

TEST_F(Texts, RemainingTimeShowsItsTwoLargestUnits) {
  const std::pair<int, const char*> cases[] = {{0, "soon"},      {-5, "soon"},     {59, "59s"},        {60, "1m "},
                                               {7230, "2h "},    {7500, "2h 5m "}, {86700, "1d "},     {90000, "1d 1h "},
                                               {187, "3m 7s"}};
  for (const auto& [seconds, shown] : cases)
    EXPECT_EQ(UIViewController::Instance().GetTimeDisplay(TimeSpan::FromSeconds(seconds)), shown) << seconds;
}

TEST(Languages, UnknownOnesAreEnglish) {
  EXPECT_EQ(LocalizationService::GetLanguageInfoByTag("zh-TW").SystemLanguage, SystemLanguage::ChineseTraditional);
  for (const char* tag : {"zh-tw", "", "fr"}) EXPECT_EQ(LocalizationService::GetLanguageInfoByTag(tag).Tag, "en") << tag;
  EXPECT_EQ(LocalizationService::GetLanguageInfo(SystemLanguage::ChineseSimplified).Tag, "CN");
  EXPECT_EQ(LocalizationService::GetLanguageInfo(SystemLanguage::Unknown).Tag, "en");

  const NewRegistry registry;
  EXPECT_EQ(LocalizationService::SelectedLanguage().Tag, "en");
  Service<UserPreferenceService>()->SetString("selected_language", "CN");
  EXPECT_EQ(LocalizationService::SelectedLanguage().Tag, "CN");
}

// Filling a product's name is strict about members, unlike the other texts.
TEST(LanguageRows, OnlyTheProductRefusesUnknownMembers) {
  Product product;
  EXPECT_THROW(product.SetString("name", "x"), std::logic_error);
  EXPECT_THROW(product.SetFloat("Name", 1), std::logic_error);
  Battle battle;
  battle.SetString("title", "x");
  EXPECT_FALSE(battle.Title);
}
