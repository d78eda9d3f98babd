#include "wardrobe/Order.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Parse.h"
#include "database/CsvFile.h"

bool Order::HasAny(std::initializer_list<std::string_view> words) const {
  return std::ranges::any_of(words, [this](std::string_view word) { return Has(word); });
}

Color ColourOf(std::string_view text) {
  if (text.size() != 7 || text.find_first_not_of("0123456789abcdefABCDEF", 1) != text.npos) return {.5f, .5f, .5f};
  const auto part = [&](std::size_t at) { return float(std::stoi(std::string(text.substr(at, 2)), nullptr, 16)) / 255; };
  return {part(1), part(3), part(5)};
}

std::vector<int> NumbersIn(std::string_view text) {
  constexpr std::string_view Digits = "0123456789";
  std::vector<int> numbers;
  for (std::size_t from = text.find_first_of(Digits), to = 0; from != text.npos; from = text.find_first_of(Digits, to)) {
    to = std::min(text.size(), text.find_first_not_of(Digits, from));
    numbers.push_back(ParseInt(text.substr(from, to - from)).value());
  }
  return numbers;
}

std::map<int, Words> ReadWords(const std::filesystem::path& table) {
  const CsvFile file(table);
  std::map<int, Words> rows;
  for (const CsvRow& row : file.Rows()) {
    Words words;
    for (std::size_t i = 0; i < row.Cells.size(); ++i) words[file.Headers().at(i)] = row.Cells[i].value_or("");
    const bool hasImport = words.contains("Import");  // the number stands behind it
    if (hasImport && words["Import"] != "Y") continue;
    if (const auto id = ParseInt(words[file.Headers().at(hasImport ? 1 : 0)])) rows[*id] = std::move(words);
  }
  return rows;
}

std::string Joined(const Words& words) {
  std::string text;
  for (const auto& [column, value] : words) text += column + '=' + value + '\n';
  return text;
}

namespace {

int NumberIn(const Words& words, const std::string& column) {
  const auto found = words.find(column);
  return found == words.end() ? 0 : ParseInt(found->second).value_or(0);
}

// What each shape takes, by the number of its template.
std::map<int, std::vector<int>> ReadLayers(const std::filesystem::path& tables) {
  std::map<int, std::vector<int>> layers;
  for (const auto& [id, words] : ReadWords(tables / "KIV Balancing - AppLibrary3dTemplateLayer.csv"))
    layers[NumberIn(words, "AppLibrary3dTemplateId")].push_back(NumberIn(words, "AppLibrary3dLayerId"));
  return layers;
}

void AddLayers(std::map<int, Order>& orders, const std::filesystem::path& tables) {
  auto items = ReadWords(tables / "KIV Balancing - Item.csv"), queues = ReadWords(tables / "KIV Balancing - AppLibrary3dLayerList.csv");
  auto layers = ReadLayers(tables);
  for (auto& [id, order] : orders) {
    order.layers = layers[NumberIn(items[id], "AppLibrary3dTemplateId")];
    if (!order.layers.empty()) order.queue = NumberIn(queues[order.layers.front()], "RenderQueue");
  }
}

std::map<int, Order> ReadOrders(const std::filesystem::path& tables) {
  auto items = ReadWords(tables / "KIV Balancing - Item.csv");
  auto looks = ReadWords(tables / "garments.csv");
  for (auto& [id, item] : items)
    if (item["AssetType"] == "json") looks[id];  // eyes, skin and face shapes say all with their data
  std::map<int, Order> orders;
  for (auto& [id, words] : looks) {
    Words& item = items[id];
    const auto number = [](const std::string& text) { return ParseInt(text).value_or(0); };
    orders[id] = {.id = id,
                  .category = number(item["CategoryId"]),
                  .texture = number(item["AppLibrary3dTextureId"]),
                  .asset = number(item["AppLibrary3dAssetId"]),
                  .json = number(item["AppLibraryJsonAssetId"]),
                  .name = words["name"],
                  .cut = words["cut"],
                  .length = words["length"],
                  .neckline = words["neckline"],
                  .sleeve = words["sleeve"],
                  .fabric = words["fabric"],
                  .pattern = words["pattern"],
                  .trim = words["trim"],
                  .fringe = words["fringe"],
                  .jsonData = item["JsonData"],
                  .mainColour = ColourOf(words["main_colour"]),
                  .secondColour = ColourOf(words["second_colour"]),
                  .heel = ParseFloat(words["heel_cm"]).value_or(0),
                  .sole = ParseFloat(words["sole_cm"]).value_or(.5f),
                  .words = Joined(words) + Joined(item)};
  }
  return orders;
}

}  // namespace

Tables::Tables(const std::filesystem::path& folder)
    : orders(ReadOrders(folder)),
      poses(ReadWords(folder / "poses.csv")),
      expressions(ReadWords(folder / "expressions.csv")),
      folder_(folder) {
  AddLayers(orders, folder);
  for (const auto& [id, words] : ReadWords(folder / "KIV Balancing - AppLibrary3dLayerConflicts.csv"))
    conflicts.emplace(NumberIn(words, "AppLibrary3dLayer1Id"), NumberIn(words, "AppLibrary3dLayer2Id"));
}

NamedRows Tables::Read(std::string_view name) const {
  const std::string table = Format("KIV Balancing - {0}.csv", name);
  return {ReadWords(folder_ / table), table};
}

const Words& NamedRows::at(int id) const {
  const auto row = find(id);
  if (row == end()) throw std::runtime_error(Format("{0} has no row {1}", table, id));
  return row->second;
}

bool Tables::CanWear(const Order& one, const Order& other) const {
  return std::ranges::none_of(one.layers, [&](int layer) {
    const auto [first, last] = conflicts.equal_range(layer);
    return std::any_of(first, last, [&](const auto& pair) { return std::ranges::count(other.layers, pair.second) > 0; });
  });
}
