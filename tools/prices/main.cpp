#include <cstdio>
#include <filesystem>
#include <map>

#include "base/Json.h"
#include "base/Log.h"
#include "base/Parse.h"
#include "base/io/WholeFile.h"
#include "core/extensions/StringExtensions.h"
#include "engine/files/Folders.h"
#include "platform/HouseStore.h"
#include "tools/catalogue/Sheet.h"

// Writes the price list of the house's own store: whatever has a sku in a table, and the offer without films.

namespace {

using PriceList = std::map<std::string, double>;

void Add(PriceList& prices, const std::string& sku) {
  if (sku.empty()) return;
  const auto price = ParseDouble(sku.substr(sku.rfind('_') + 1));  // a sku ends with it
  if (!price || *price <= 0) throw std::runtime_error(sku + " doesn't end with its price");
  prices[sku] = *price;
}

void AddTable(PriceList& prices, const std::string& file) {
  Sheet table(file);
  for (const std::string& column : table.Headers())
    if (StringExtensions::ToLower(column).ends_with("sku")) table.ForEachRow([&] { Add(prices, table[column]); });
}

PriceList PricesIn(const std::filesystem::path& content) {
  PriceList prices;
  Folders::Instance().ProjectData = content / "tables";
  for (const auto& file : std::filesystem::directory_iterator(content / "tables"))
    if (const std::string name = file.path().filename(); name.starts_with("KIV Balancing - ")) AddTable(prices, name);
  std::string adsFree;
  JsonText(ReadWholeFile(content / "remote_config.json").value_or("")).Root()["AdsFree_IAP_SKU"].Read(adsFree);
  Add(prices, adsFree);
  return prices;
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 3) return std::fputs("list_prices CONTENT FILE\n", stderr), 2;
  SetLogVolume(LogVolume::Warnings);
  try {
    std::vector<HouseStore::Price> list;
    for (const auto& [sku, dollars] : PricesIn(arguments[1])) list.push_back({sku, dollars});
    WriteWholeFile(arguments[2], ToJson(list));
    return 0;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
