#include "server/CloudTree.h"

#include <algorithm>
#include <span>

#include "base/IsControl.h"
#include "base/Parse.h"

namespace {

constexpr std::string_view InKeys = ".#$[]";  // never
constexpr int DeepestPath = 32;
constexpr std::size_t LongestPath = 500;  // it is stored with each value below it
constexpr int MostGaps = 100'000;         // in all lists of a record, each of which goes into the answer
// In bytes. Whoever enters every contest and keeps every letter gets there in five years. It is read in half a second, with 200 MB of
// memory; of twice as much the game itself could read nothing.
constexpr std::int64_t LargestRecord = 32 << 20;

bool IsKey(std::string_view key) {
  return !key.empty() && std::ranges::none_of(key, [](char c) { return IsControl(c) || InKeys.find(c) != InKeys.npos; });
}

bool IsPath(std::string_view path) {
  if (path.empty()) return true;
  if (path.size() > LongestPath || std::ranges::count(path, '/') >= DeepestPath) return false;
  for (std::size_t begin = 0; begin <= path.size();) {
    const std::size_t end = std::min(path.find('/', begin), path.size());
    if (!IsKey(path.substr(begin, end - begin))) return false;
    begin = end + 1;
  }
  return true;
}

bool IsFlat(JsonView value, int levels, std::size_t room) {
  const auto isFlat = [=](std::size_t key, JsonView inner) { return levels > 0 && key < room && IsFlat(inner, levels - 1, room - key); };
  for (std::size_t i = 0; i < value.Size(); ++i)
    if (!isFlat(1, value.At(i))) return false;
  return std::ranges::all_of(value.Members(), [&](const auto& member) { return isFlat(member.first.size(), member.second); });
}

bool CanStore(const std::vector<std::pair<std::string_view, JsonView>>& changes) {
  std::vector<std::string> paths;
  for (const auto& [path, value] : changes) paths.push_back(std::string(path) + "/");
  std::ranges::sort(paths);
  const auto isBelow = [](const std::string& upper, const std::string& lower) { return upper == "/" || lower.starts_with(upper); };
  const auto fits = [](const auto& change) { return IsPath(change.first) && IsFlat(change.second, DeepestPath, LongestPath); };
  return std::ranges::all_of(changes, fits) && std::ranges::adjacent_find(paths, isBelow) == paths.end();
}

void Remove(SQLite::ISQLiteConnection& memory, const std::string& path) {
  memory.Execute("delete from cloud where path = ? or (path > ? and path < ?)", path, path + "/", path + "0");  // '0' follows '/'
  for (std::size_t end = path.rfind('/'); end != path.npos && end > 0; end = path.rfind('/', end - 1))
    memory.Execute("delete from cloud where path = ?", path.substr(0, end));  // a value that has children now
}

void Add(SQLite::ISQLiteConnection& memory, const std::string& path, JsonView value) {
  if (value.Kind() == JsonKind::Null) return;
  for (const auto& [key, member] : value.Members())
    if (IsKey(key) && key.find('/') == key.npos) Add(memory, path + "/" + std::string(key), member);
  for (std::size_t i = 0; i < value.Size(); ++i) Add(memory, path + "/" + std::to_string(i), value.At(i));
  if (value.Kind() == JsonKind::Object || value.Kind() == JsonKind::List) return;
  CloudLeaf leaf;
  leaf.path = path, leaf.value = value.ToText();
  memory.Insert(leaf, "or replace");
}

bool Change(SQLite::ISQLiteConnection& memory, const std::string& node, JsonView changes) {
  const auto all = changes.Members();
  if (changes.Kind() != JsonKind::Object || !CanStore(all)) return false;
  for (const auto& [path, value] : all) {
    const std::string place = path.empty() ? node : node + "/" + std::string(path);
    Remove(memory, place);
    Add(memory, place, value);
  }
  return true;
}

bool IsTooLarge(SQLite::ISQLiteConnection& memory, const std::string& node) {
  constexpr auto size = "select ifnull(sum(length(path) + length(value)), 0) from cloud where path > ? and path < ?";
  return memory.ExecuteScalar<std::int64_t>(size, node + "/", node + "0") > LargestRecord;
}

// In the order of their paths, so that all below a node stand together: a tree of them would take many times their own memory.
using Leaves = std::span<const std::shared_ptr<CloudLeaf>>;
using Members = std::vector<std::pair<std::string_view, std::string>>;

// How long the list is that the keys make; 0 when they are names, or leave too many gaps.
int ListLength(const Members& members, int& gaps) {
  int highest = -1;
  for (const auto& [key, text] : members) {
    const auto index = ParseInt(key);
    if (!index || std::to_string(*index) != key || *index < 0) return 0;
    highest = std::max(highest, *index);
  }
  const int size = int(members.size());
  if ((highest > 1000 && highest > 2 * size) || highest - size >= gaps) return 0;
  gaps -= highest + 1 - size;
  return highest + 1;
}

std::string Text(const Members& members, int& gaps) {
  std::string text;
  if (const int length = ListLength(members, gaps)) {
    std::vector<std::string_view> items(std::size_t(length), "null");
    for (const auto& [key, item] : members) items[std::size_t(ParseInt(key).value_or(0))] = item;
    for (const std::string_view item : items) text.append(text.empty() ? "[" : ",").append(item);
    return text + "]";
  }
  for (const auto& [key, member] : members) text.append(text.empty() ? "{" : ",").append(JsonQuoted(key)).append(":").append(member);
  return text + "}";
}

std::string_view KeyAt(const CloudLeaf& leaf, std::size_t begin) {
  const std::string_view rest = std::string_view(leaf.path).substr(begin);
  return rest.substr(0, rest.find('/'));
}

// What the leaves of one node say, the keys below which begin there in their paths.
std::string Text(Leaves leaves, std::size_t begin, int& gaps) {
  if (leaves.front()->path.size() < begin) {
    const std::string& value = leaves.front()->value;
    if (leaves.size() == 1) return JsonText(value).Root() ? value : "null";  // else the whole record couldn't be read for ever
    leaves = leaves.subspan(1);
  }
  Members members;
  while (!leaves.empty()) {
    const std::string_view key = KeyAt(*leaves.front(), begin);
    const auto end = std::ranges::find_if(leaves, [&](const auto& leaf) { return KeyAt(*leaf, begin) != key; });
    const auto count = std::size_t(end - leaves.begin());
    members.emplace_back(key, Text(leaves.first(count), begin + key.size() + 1, gaps));
    leaves = leaves.subspan(count);
  }
  return Text(members, gaps);
}

}  // namespace

bool UpdateCloud(SQLite::ISQLiteConnection& memory, const std::string& node, JsonView changes) {
  SQLite::Transaction transaction(memory);
  if (changes.Kind() != JsonKind::List && !Change(memory, node, changes)) return false;
  for (std::size_t i = 0; i < changes.Size(); ++i)
    if (!Change(memory, node, changes.At(i))) return false;
  if (IsTooLarge(memory, node)) return false;
  transaction.Commit();
  return true;
}

std::string ReadCloud(SQLite::ISQLiteConnection& memory, const std::string& node) {
  constexpr auto all = "select * from cloud where path > ? and path < ? order by path";
  const auto leaves = memory.Query<CloudLeaf>(all, node + "/", node + "0");
  int gaps = MostGaps;
  return leaves.empty() ? "null" : Text(leaves, node.size() + 1, gaps);
}
