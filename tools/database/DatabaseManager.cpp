#include "DatabaseManager.h"

#include <set>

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

template <class... Rows>
void CreateTables(SQLite::ISQLiteConnection& connection) { (connection.CreateTable<Rows>(), ...); }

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

template <class Row>
void ImportRequirements(std::string_view table, std::string prefix, std::string column) {
  Import<Row>(table, Guarded(std::move(prefix), std::move(column), "have Exception", {.Headers = {{"SeasonId", ""}}}));
}

template <class Row>
std::vector<std::string> TagsOf(const std::vector<std::shared_ptr<Row>>& rows) {
  std::vector<std::string> tags;
  for (const auto& row : rows) tags.push_back(row->Tag.value_or(""));
  return tags;
}

// Looks rows up by one of their members; the first of several counts.
template <auto Key, auto Value, class Row>
auto MapOf(const std::vector<std::shared_ptr<Row>>& rows) {
  std::map<std::remove_cvref_t<decltype(std::declval<Row&>().*Key)>, std::remove_cvref_t<decltype(std::declval<Row&>().*Value)>> map;
  for (const auto& row : rows) map.emplace((*row).*Key, (*row).*Value);
  return map;
}

// Names that other tables refer to must be there, and once.
template <auto Id, class Row>
std::map<std::string, int> IdsByName(const std::vector<std::shared_ptr<Row>>& rows) {
  std::map<std::string, int> ids;
  for (const auto& row : rows) {
    const std::string name = row->DisplayName.value_or("");
    if (name.empty() || !ids.emplace(name, (*row).*Id).second)
      throw std::runtime_error(Format("{0} {1}: the name \"{2}\" is empty or taken", NameOfType<Row>(), (*row).*Id, name));
  }
  return ids;
}

std::set<int> ProductsIn(ProductReferences table) {
  table.Import();
  std::set<int> products;
  for (const auto& [product, line] : table.LineOf) products.insert(product);
  return products;
}

template <class Map>
std::set<int> KeysOf(const Map& map) {
  std::set<int> keys;
  for (const auto& [key, value] : map) keys.insert(key);
  return keys;
}

}  // namespace

std::string_view LanguageSuffix(SystemLanguage language) {
  switch (language) {
    case SystemLanguage::ChineseTraditional: return "zh-TW";
    case SystemLanguage::ChineseSimplified: return "CN";
    case SystemLanguage::Portuguese: return "BRPT";
    default: return "en";
  }
}

void DatabaseManager::Build(const std::filesystem::path& path, const std::function<void(SQLite::ISQLiteConnection&)>& steps) {
  LogInfo("Path is : " + path.string());
  const std::filesystem::path unfinished = path.string() + ".new";
  std::filesystem::create_directories(path.parent_path());
  std::filesystem::remove(unfinished);
  {
    const auto connection = std::make_shared<SQLite::SQLiteConnection>(unfinished.string());
    Tovani::Data::IDataAccessObjectExtensionMethods::Connection = connection;
    connection->RunInTransaction([&] { steps(*connection); });
  }
  std::filesystem::rename(unfinished, path);
}

void DatabaseManager::CreateAppDb(const std::filesystem::path& path) {
  Build(path, [this](SQLite::ISQLiteConnection& connection) {
    CreateTables<DB::Brand, DB::Category, DB::Item, DB::Product, DB::AvatarCustomer, DB::GeneralConfig, DB::MetaCategory, DB::ColorTag,
                 DB::FeatureTag, DB::AppLibrary3dLayerConflicts, DB::Animation, DB::IAP, DB::Convertion, DB::Career, DB::CareerHint, DB::Popup,
                 DB::CareerRequirement, DB::CareerCondition, DB::DealTheme, DB::Deal, DB::DealContent, DB::InboxMsg, DB::Level,
                 DB::ContestGoal, DB::Request, DB::RequestRequirement, DB::RequestStar, DB::RequestScoring, DB::RequestReward, DB::Battle,
                 DB::BattleRequirement, DB::IAPPack, DB::IAPPackContent>(connection);
    ImportAppTables();
  });
}

namespace {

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

}  // namespace

// In this order: later tables look up what earlier ones hold, and products come last, since each is marked with its uses.
void DatabaseManager::ImportAppTables() {
  ProductContext products;
  Import<DB::IAP>("IAP");
  ItemLayers layers = ReadItemLayers();
  Import<DB::AppLibrary3dLayerConflicts>("AppLibrary3dLayerConflicts");
  Import<DB::Convertion>("Conversion");
  products.Colors = IdsByName<&DB::ColorTag::ColorTagId>(Imported(ColorTagImporter(Balancing("ColorTag"))));
  products.Features = IdsByName<&DB::FeatureTag::FeatureTagId>(Import<DB::FeatureTag>("FeatureTag", {.WholeNumbersOnly = true}));
  const auto metaCategories = IdsByName<&DB::MetaCategory::MetaCategoryId>(Import<DB::MetaCategory>("MetaCat", {.WholeNumbersOnly = true}));
  products.MetaCategories =
      MapOf<&DB::Category::CategoryId, &DB::Category::MetaCategoryId>(Imported(CategoryImporter(Balancing("Category"), metaCategories)));
  Import<DB::Brand>("Brand");
  generalConfig_.clear();
  for (const auto& row : Imported(GeneralConfigImporter(Balancing("GeneralConfig"), {.WholeNumbersOnly = true})))
    generalConfig_.push_back(row->Key.value_or(""));
  Import<DB::Animation>("Animation", {.WholeNumbersOnly = true});
  for (const auto& item : Imported(ItemImporter(Balancing("Item"), std::move(layers))))
    (item->AppLibraryJsonAssetId >= 1 ? products.JsonItems : products.OzuItems).insert(item->ItemId);
  Import<DB::AvatarCustomer>("AvatarCustomer", Guarded("AvatarCustomer: ", "CustomerId"));

  const auto awards = ProductsIn({Balancing("Contest"), "RewardProductID", "", Guarded("contest: ", "ContestId")});
  Import<DB::Career>("Career", Guarded("career: ", "CareerId", "",
                                      {.Headers = {{"PresetCategoryString", "PresetCategory"}, {"PresetProductString", "PresetProduct"}}}));
  Import<DB::CareerHint>("CareerHint");
  ImportRequirements<DB::CareerRequirement>("CareerRequirement", "Career id: ", "CareerId");
  Import<DB::CareerCondition>("CareerCondition");
  Import<DB::Level>("Level", Guarded("Level: ", "LevelId"));
  popups_ = TagsOf(Imported(TaggedImporter<DB::Popup>(Balancing("Popup"), "Popup_", Guarded("popup id: ", "PopupId"))));
  inboxMsgs_ = TagsOf(Imported(TaggedImporter<DB::InboxMsg>(Balancing("InboxMsg"), "InboxMsg_", Guarded("InboxMsg Id: ", "InboxMsgId"))));
  Import<DB::Deal>("Deal");
  products.Deals = MapOf<&DB::DealContent::ProductId, &DB::DealContent::DealId>(Import<DB::DealContent>("DealContent"));
  Import<DB::DealTheme>("DealTheme");
  const auto goals = MapOf<&DB::ContestGoal::RewardProduct, &DB::ContestGoal::ContestGoalId>(
      Import<DB::ContestGoal>("ContestGoal", Guarded("ContestGoal: ", "ContestGoalId")));

  Import<DB::Request>("Request", Guarded("request: ", "RequestId"));
  ImportRequirements<DB::RequestRequirement>("RequestRequirement", "Request id: ", "RequestId");
  Import<DB::RequestStar>("RequestStar", Guarded("RequestStar: ", "RequestStarId"));
  Import<DB::RequestScoring>("RequestScoring", Guarded("RequestScoring: ", "RequestScoringId"));
  Import<DB::RequestReward>("RequestReward", Guarded("RequestReward: ", "RequestRewardId"));
  Import<DB::Battle>("Battle", Guarded("battle: ", "BattleId"));
  ImportRequirements<DB::BattleRequirement>("BattleRequirement", "Battle id: ", "BattleId");

  Import<DB::IAPPack>("IAPPack", Guarded("IAPPack: ", "IAPPackId"));
  std::set<int> inPacks;
  for (const auto& row : Import<DB::IAPPackContent>("IAPPackContent", Guarded("IAPPackContent: ", "IAPPackContentId")))
    if (row->RewardTypeId == int(RewardType::Product)) inPacks.insert(row->RewardContentId);

  using DB::Product;
  products.Uses = {
      {Product::UsageContestAward, awards},
      {Product::UsageDealProduct, KeysOf(products.Deals)},
      {Product::UsageGoalProduct, KeysOf(goals)},
      {Product::UsageEndlessTreasureProduct, ProductsIn({Balancing("EndlessTreasureContent"), "Value", "RewardTypeId"})},
      {Product::UsageCollectionProduct, ProductsIn({Balancing("CollectionContent"), "Value", "RewardTypeId"})},
      {Product::UsageBookOfTreasureProduct, ProductsIn({Balancing("BookOfTreasureContent"), "RewardContentId", "RewardTypeId"})},
      {Product::UsageIAPPackProduct, inPacks},
  };
  Imported(ProductImporter(Balancing("Product"), std::move(products)));
}

void DatabaseManager::CreateLocalizationDb(const std::filesystem::path& path, const Language::LanguageInfo& info) {
  Build(path, [&](SQLite::ISQLiteConnection& connection) {
    CreateTables<Language::Product, Language::Brand, Language::Category, Language::ColorTag, Language::FeatureTag, Language::GlobalNaming,
                 Language::Career, Language::CareerHint, Language::CareerRequirement, Language::Popup, Language::DealTheme, Language::Deal,
                 Language::InboxMsg, Language::MetaCategory, Language::Level, Language::ContestGoal, Language::Reward, Language::Request,
                 Language::RequestRequirement, Language::RequestStar, Language::Battle, Language::BattleRequirement, Language::IAPPack>(connection);
    ImportTexts(info.SystemLanguage);
  });
}

namespace {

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

}  // namespace

void DatabaseManager::ImportTexts(SystemLanguage language) {
  const TextTables tables(language);
  const CsvRules whole{.WholeNumbersOnly = true};
  globalNaming_ = TagsOf(Imported(GlobalNamingImporter(Localization("GlobalNaming"), language, whole)));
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
