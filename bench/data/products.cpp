#include <benchmark/benchmark.h>
#include <sqlite3.h>
#include <unistd.h>

#include <filesystem>

#include "base/Format.h"
#include "base/Log.h"
#include "data/AppDataService.h"
#include "data/LocalizationService.h"
#include "data/db/Product.h"
#include "data/localization/GlobalNaming.h"
#include "data/sqlite/SQLiteConnection.h"

// Pages of a catalogue of 25,000 products in the order that the service has drawn, against the least that as many such rows can
// cost: bare SQLite reads the first that it comes across into plain records.

namespace {

constexpr int ProductCount = 25000, PageSize = 48;

using Tovani::KIV::DB::Product;

struct Catalogue {
  std::filesystem::path folder = std::filesystem::temp_directory_path() / ("catalogue_bench." + std::to_string(getpid()));
  std::unique_ptr<AppDataService> service;

  Catalogue() {
    SetLogVolume(LogVolume::Nothing);
    std::filesystem::create_directories(folder);
    service = std::make_unique<AppDataService>((folder / "app.db").string());
    service->Connection->CreateTable<Product>();
    service->Connection->RunInTransaction([this] {
      for (int id = 1; id <= ProductCount; ++id) service->Connection->Insert(Make(id));
    });
    service->GetProductCount();
  }
  ~Catalogue() { std::filesystem::remove_all(folder); }

  static Product Make(int id) {
    Product product;
    product.ProductId = product.ItemId = id;
    product.Name = Format("Silk evening dress no. {0}", id);
    product.CategoryId = id % 40, product.CategoryName = "Dresses", product.MetaCategoryId = id % 5;
    product.BrandId = id % 60, product.BrandName = "House of Quenvillard", product.Season = "Couture";
    product.CurrencyTypeString = id % 3 ? "Coin" : "Gem", product.Amount = id * 3, product.AssetTypeString = "ozuType";
    product.ColorTags = Format("<{0}><{1}>", id % 14, id % 9), product.FeatureTags = Format("<{0}><{1}><{2}>", id % 50, id % 31, id % 7);
    product.UnlockLevel = id % 20, product.Beauty = id % 100;
    return product;
  }
};

Catalogue& Shared() {
  static Catalogue catalogue;
  return catalogue;
}

struct PlainProduct {
  std::string name;
  int productId, isHidden, itemId, animationId, dealId, categoryId, metaCategoryId;
  std::string categoryName, expiry, releaseDate, season, currency, brandName;
  int brandId, amount;
  std::string tattooLabel, colorTags, featureTags, assetType;
  int sortingOrder, discountedCost;
  std::string discountPercent, usage;
  int beauty, unlockLevel;
};

std::string TextAt(sqlite3_stmt* statement, int column) {
  const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
  return text ? std::string(text, std::size_t(sqlite3_column_bytes(statement, column))) : std::string();
}

PlainProduct ReadPlain(sqlite3_stmt* row) {
  const auto text = [&](int column) { return TextAt(row, column); };
  const auto number = [&](int column) { return sqlite3_column_int(row, column); };
  return {text(0),   number(1),  number(2),  number(3),  number(4),  number(5),  number(6), number(7),  text(8),
          text(9),   text(10),   text(11),   text(12),   text(13),   number(14), number(15), text(16),  text(17),
          text(18),  text(19),   number(20), number(21), text(22),   text(23),   number(24), number(25)};
}

FilterElementList One(FilterTag tag, int id) { return {std::make_shared<FilterElementViewModel>(tag, id)}; }

void Page(benchmark::State& state, const FilterElementList& filters) {
  for (auto _ : state) benchmark::DoNotOptimize(Shared().service->GetProducts(0, PageSize, filters));
}

void BarePage(benchmark::State& state, const FilterElementList& filters) {
  const std::string sql = Format("select * from product {0} limit {1}", AppDataService::GetFilterQuery(filters), PageSize);
  sqlite3* db = nullptr;
  sqlite3_stmt* statement = nullptr;
  sqlite3_open_v2((Shared().folder / "app.db").c_str(), &db, SQLITE_OPEN_READWRITE | SQLITE_OPEN_FULLMUTEX, nullptr);
  sqlite3_prepare_v2(db, sql.c_str(), -1, &statement, nullptr);
  for (auto _ : state) {
    std::vector<PlainProduct> products;
    while (sqlite3_step(statement) == SQLITE_ROW) products.push_back(ReadPlain(statement));
    sqlite3_reset(statement);
    benchmark::DoNotOptimize(products);
  }
  sqlite3_finalize(statement);
  sqlite3_close(db);
}

BENCHMARK_CAPTURE(Page, first, {});
BENCHMARK_CAPTURE(BarePage, first, {});
BENCHMARK_CAPTURE(Page, of_a_category, One(FilterTag::Category, 7));
BENCHMARK_CAPTURE(BarePage, of_a_category, One(FilterTag::Category, 7));
BENCHMARK_CAPTURE(Page, with_a_tag, One(FilterTag::Feature, 12));
BENCHMARK_CAPTURE(BarePage, with_a_tag, One(FilterTag::Feature, 12));

void TextByTag(benchmark::State& state) {
  const auto path = Shared().folder / "language.db";
  SQLite::SQLiteConnection tables(path.string());
  tables.CreateTable<Tovani::KIV::Localization::GlobalNaming>();
  tables.Execute("insert or replace into global_naming values (1, 'ExpiringSoon', 'Expiring soon')");
  LocalizationService service(path.string());
  for (auto _ : state) benchmark::DoNotOptimize(service.GlobalNamingText.ExpiringSoon());
}
BENCHMARK(TextByTag);

}  // namespace
