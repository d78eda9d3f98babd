#include "DatabaseManager.h"

#include <set>

#include "ContestImporters.h"
#include "ItemImporter.h"
#include "LanguageImporter.h"
#include "ProductImporter.h"
#include "ProductReferences.h"
#include "SmallImporters.h"
#include "base/Log.h"
#include "data/db/AllRows.h"
#include "data/localization/AllRows.h"
#include "data/sqlite/SQLiteConnection.h"
#include "rewards/RewardType.h"

namespace DB = Tovani::KIV::DB;
namespace Language = Tovani::KIV::Localization;

namespace {

std::string Balancing(std::string_view table) { return Format("KIV Balancing - {0}.csv", table); }
std::string Localization(std::string_view table) { return Format("KIV Localization - {0}.csv", table); }

template <class Importer>
auto Imported(Importer importer) {
  importer.Import();
  return std::move(importer.Imported);
}

template <class Row>
auto Import(std::string_view table, CsvRules rules = {}) { return Imported(TableImporter<Row>(Balancing(table), std::move(rules))); }

// A bad row is left out, after a line with its id.
CsvRules Guarded(std::string prefix, std::string column, std::string suffix = "", CsvRules rules = {}) {
  rules.Guard = {std::move(prefix), std::move(column), std::move(suffix)};
  return rules;
}

// The same, but an id that can't be read ends the build.
CsvRules GuardedButForId(std::string prefix, std::string column, CsvRules rules = {}) {
  rules.Guard = {std::move(prefix), std::move(column), "", true};
  return rules;
}

template <class Row>
void ImportRequirements(std::string_view table, std::string prefix, std::string column) {
  Import<Row>(table, Guarded(std::move(prefix), std::move(column), "have Exception", {.Headers = {{"SeasonId", ""}}}));
}

template <auto Id, class Row>
std::map<std::string, int> IdsByName(const std::vector<std::shared_ptr<Row>>& rows) {
  std::map<std::string, int> ids;
  for (const auto& row : rows) ids.emplace(row->DisplayName.value_or(""), (*row).*Id);
  return ids;
}

std::set<int> KeysOf(const std::map<int, int>& map) {
  std::set<int> keys;
  for (const auto& [key, value] : map) keys.insert(key);
  return keys;
}

std::set<int> ProductsIn(ProductReferences table) {
  table.Import();
  return KeysOf(table.LineOf);
}

// The game's own tables

ItemLayers ReadItemLayers() {
  const CsvRules onlyRead{.OnlyRead = true};
  ItemLayers layers;
  for (const auto& row : Import<DB::AppLibrary3dTextureLayer>("AppLibrary3dTextureLayer", onlyRead))
    layers.OfTexture[row->AppLibrary3dTextureId].push_back(row->AppLibrary3dLayerId);
  for (const auto& row : Import<DB::AppLibrary3dTemplateLayer>("AppLibrary3dTemplateLayer", onlyRead))
    layers.OfTemplate[row->AppLibrary3dTemplateId].push_back(row->AppLibrary3dLayerId);
  for (const auto& row : Import<DB::AppLibrary3dLayerList>("AppLibrary3dLayerList", onlyRead))
    layers.RenderQueues[row->AppLibrary3dLayerId] = row->RenderQueue;
  return layers;
}

// By product: the first deal with it.
std::map<int, int> ImportDealContents() {
  std::map<int, int> deals;
  for (const auto& row : Import<DB::DealContent>("DealContent")) {
    const auto [first, isNew] = deals.emplace(row->ProductId, row->DealId);
    if (isNew) continue;
    LogInfo(Format("dealContent:{2}-- product id: {0} already in deal: {1}", row->ProductId, first->second, row->DealContentId));
  }
  return deals;
}

// The products that they reward. 0 is none.
std::set<int> ImportContestGoals() {
  std::map<int, int> goals;
  for (const auto& goal : Import<DB::ContestGoal>("ContestGoal", Guarded("ContestGoal: ", "ContestGoalId"))) {
    const auto [first, isNew] = goals.emplace(goal->RewardProduct, goal->ContestGoalId);
    if (!isNew && goal->RewardProduct != 0) LogWarning(Format("product id: {0} already in deal: {1}", goal->RewardProduct, first->second));
  }
  return KeysOf(goals);
}

// The products in them.
std::set<int> ImportPackContents() {
  std::set<int> products;
  for (const auto& row : Import<DB::IAPPackContent>("IAPPackContent", Guarded("IAPPackContent: ", "IAPPackContentId")))
    if (row->RewardTypeId == int(RewardType::Product)) products.insert(row->RewardContentId);
  return products;
}

// In this order: later tables look up what earlier ones hold, and products come last, since each is marked with its uses.
void ImportAppTables() {
  const CsvRules whole{.WholeNumbersOnly = true};
  ProductContext products;
  Import<DB::IAP>("IAP");
  ItemLayers layers = ReadItemLayers();
  Import<DB::AppLibrary3dLayerConflicts>("AppLibrary3dLayerConflicts");
  Import<DB::Convertion>("Conversion");
  products.Colors = IdsByName<&DB::ColorTag::ColorTagId>(Imported(ColorTagImporter(Balancing("ColorTag"))));
  products.Features = IdsByName<&DB::FeatureTag::FeatureTagId>(Imported(NamedImporter<DB::FeatureTag>(Balancing("FeatureTag"), whole)));
  const auto metaCategories =
      IdsByName<&DB::MetaCategory::MetaCategoryId>(Imported(NamedImporter<DB::MetaCategory>(Balancing("MetaCat"), whole)));
  for (const auto& category : Imported(CategoryImporter(Balancing("Category"), metaCategories)))
    products.MetaCategories[category->CategoryId] = category->MetaCategoryId;
  Import<DB::Brand>("Brand");
  Imported(GeneralConfigImporter(Balancing("GeneralConfig"), whole));
  Import<DB::Animation>("Animation", whole);
  for (const auto& item : Imported(ItemImporter(Balancing("Item"), std::move(layers))))
    (item->AppLibraryJsonAssetId >= 1 ? products.JsonItems : products.OzuItems).insert(item->ItemId);
  Import<DB::AvatarCustomer>("AvatarCustomer", Guarded("AvatarCustomer: ", "CustomerId"));

  const auto awards = ProductsIn({Balancing("Contest"), "RewardProductID", "", Guarded("contest: ", "ContestId")});
  const CsvRules presets{.Headers = {{"PresetCategoryString", "PresetCategory"}, {"PresetProductString", "PresetProduct"}}};
  Import<DB::Career>("Career", GuardedButForId("career: ", "CareerId", presets));
  Import<DB::CareerHint>("CareerHint");
  ImportRequirements<DB::CareerRequirement>("CareerRequirement", "Career id: ", "CareerId");
  Import<DB::CareerCondition>("CareerCondition");
  Import<DB::Level>("Level", Guarded("Level: ", "LevelId"));
  Imported(TaggedImporter<DB::Popup>(Balancing("Popup"), "Popup_", Guarded("popup id: ", "PopupId")));
  Imported(TaggedImporter<DB::InboxMsg>(Balancing("InboxMsg"), "InboxMsg_", Guarded("InboxMsg Id: ", "InboxMsgId")));
  Import<DB::Deal>("Deal");
  products.Deals = ImportDealContents();
  Import<DB::DealTheme>("DealTheme");
  const auto goalRewards = ImportContestGoals();

  Import<DB::Request>("Request", GuardedButForId("request: ", "RequestId"));
  ImportRequirements<DB::RequestRequirement>("RequestRequirement", "Request id: ", "RequestId");
  Import<DB::RequestStar>("RequestStar", Guarded("RequestStar: ", "RequestStarId"));
  Import<DB::RequestScoring>("RequestScoring", Guarded("RequestScoring: ", "RequestScoringId"));
  Import<DB::RequestReward>("RequestReward", Guarded("RequestReward: ", "RequestRewardId"));
  Import<DB::Battle>("Battle", GuardedButForId("battle: ", "BattleId"));
  ImportRequirements<DB::BattleRequirement>("BattleRequirement", "Battle id: ", "BattleId");

  Import<DB::IAPPack>("IAPPack", Guarded("IAPPack: ", "IAPPackId"));
  const auto inPacks = ImportPackContents();

  using DB::Product;
  products.Uses = {
      {Product::UsageContestAward, awards},
      {Product::UsageDealProduct, KeysOf(products.Deals)},
      {Product::UsageGoalProduct, goalRewards},
      {Product::UsageEndlessTreasureProduct, ProductsIn({Balancing("EndlessTreasureContent"), "Value", "RewardTypeId"})},
      {Product::UsageCollectionProduct, ProductsIn({Balancing("CollectionContent"), "Value", "RewardTypeId"})},
      {Product::UsageBookOfTreasureProduct, ProductsIn({Balancing("BookOfTreasureContent"), "RewardContentId", "RewardTypeId"})},
      {Product::UsageIAPPackProduct, inPacks},
  };
  Imported(ProductImporter(Balancing("Product"), std::move(products)));
}

// The texts of one language from all tables that have any.
class TextTables {
 public:
  explicit TextTables(SystemLanguage language) : language_(language) {}

  template <class Row>
  auto Import(std::string_view table, CsvRules rules = {}) const {
    return Imported(LanguageImporter<Row>(Localization(table), language_, std::move(rules)));
  }
  // Challenges keep their English titles in Portuguese.
  template <class Row>
  void ImportTitled(std::string_view table, CsvRules rules = {}) const {
    if (language_ == SystemLanguage::Portuguese) rules.Headers["Title"] = "Title-en";
    Import<Row>(table, std::move(rules));
  }

 private:
  const SystemLanguage language_;
};

void ImportTexts(SystemLanguage language) {
  const TextTables tables(language);
  const CsvRules whole{.WholeNumbersOnly = true};
  Imported(GlobalNamingImporter(Localization("GlobalNaming"), language, whole));
  tables.Import<Language::Product>("Product", Guarded("", "", "", whole));
  tables.Import<Language::Brand>("Brand", whole);
  tables.Import<Language::Category>("Category", whole);
  tables.Import<Language::ColorTag>("ColorTag");
  tables.Import<Language::FeatureTag>("FeatureTag", whole);
  tables.ImportTitled<Language::Career>("Career", whole);
  tables.Import<Language::CareerHint>("CareerHint", whole);
  tables.Import<Language::CareerRequirement>("CareerRequirement", Guarded("CareerRequirement id: ", "CareerRequirementId", "", whole));
  tables.Import<Language::Popup>("Popup", {.Headers = {{"ButtonText-zh-TW", "ButtonText--zh-TW"}}});
  tables.Import<Language::DealTheme>("DealTheme");
  tables.Import<Language::Deal>("Deal");
  tables.Import<Language::InboxMsg>("InboxMsg", {.Headers = {{"InboxId", "InboxID"}}});
  tables.Import<Language::MetaCategory>("MetaCat", whole);
  tables.Import<Language::Level>("Level", Guarded("Level: ", "LevelId"));
  tables.ImportTitled<Language::ContestGoal>("ContestGoal", Guarded("ContestGoal: ", "ContestGoalId"));
  tables.Import<Language::Reward>("Reward", Guarded("Reward: ", "RewardId"));
  tables.ImportTitled<Language::Request>("Request", whole);
  tables.Import<Language::RequestRequirement>("RequestRequirement", Guarded("RequestRequirement id: ", "RequestRequirementId", "", whole));
  tables.Import<Language::RequestStar>("RequestStar", Guarded("RequestStar id: ", "RequestStarId", "", whole));
  tables.ImportTitled<Language::Battle>("Battle", whole);
  tables.Import<Language::BattleRequirement>("BattleRequirement", Guarded("BattleRequirement id: ", "BattleRequirementId", "", whole));
  tables.Import<Language::IAPPack>("IAPPack", Guarded("IAPPack: ", "IAPPackId"));
}

// Contests

// Each row with its texts from another table.
template <auto... Texts, class Row>
void StoreTogether(const std::vector<std::shared_ptr<Row>>& rows, const std::vector<std::shared_ptr<Row>>& texts) {
  const auto idOf = [](const Row& row) { return std::get<std::int64_t>(row.Mapping().PrimaryKey().Read(row)); };
  std::map<std::int64_t, std::shared_ptr<Row>> textOf;
  for (const auto& text : texts) textOf[idOf(*text)] = text;
  Tovani::Data::IDataAccessObjectExtensionMethods::Connection.lock()->CreateTable<Row>();
  for (const auto& row : rows) {
    if (const auto text = textOf[idOf(*row)]) (((*row).*Texts = (*text).*Texts), ...);
    Tovani::Data::IDataAccessObjectExtensionMethods::Create(row);
  }
}

void ImportContests(SQLite::ISQLiteConnection& game, SystemLanguage language) {
  using DB::ContestRequirement, DB::Stored::Contest;
  const CsvRules onlyRead{.OnlyRead = true};
  const TextTables texts(language);
  StoreTogether<&Contest::Title, &Contest::ShortDescription, &Contest::ShowDescription, &Contest::VoteDescription>(
      Import<Contest>("Contest", onlyRead), texts.Import<Contest>("Contest", onlyRead));
  StoreTogether<&ContestRequirement::Description>(Imported(ContestRequirementImporter(Balancing("ContestRequirement"), game)),
                                                  texts.Import<ContestRequirement>("ContestRequirement", onlyRead));
  Imported(ContestLookImporter(Balancing("ContestLook")));
}

void Build(const std::filesystem::path& path, const std::function<void()>& steps) {
  LogInfo("Path is : " + path.string());
  const std::filesystem::path unfinished = path.string() + ".new";
  std::filesystem::create_directories(path.parent_path());
  std::filesystem::remove(unfinished);
  {
    const auto connection = std::make_shared<SQLite::SQLiteConnection>(unfinished.string());
    Tovani::Data::IDataAccessObjectExtensionMethods::Connection = connection;
    connection->RunInTransaction(steps);
  }
  std::filesystem::rename(unfinished, path);
}

}  // namespace

void DatabaseManager::CreateAppDb(const std::filesystem::path& path) {
  Build(path, ImportAppTables);
}

void DatabaseManager::CreateLocalizationDb(const std::filesystem::path& path, const Language::LanguageInfo& info) {
  Build(path, [&] { ImportTexts(info.SystemLanguage); });
}

void DatabaseManager::CreateContestDb(const std::filesystem::path& path, const std::filesystem::path& appDb,
                                      const Language::LanguageInfo& info) {
  Build(path, [&] {
    SQLite::SQLiteConnection game(appDb.string());
    ImportContests(game, info.SystemLanguage);
  });
}
