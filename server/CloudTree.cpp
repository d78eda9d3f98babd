#include "server/CloudTree.h"

#include <algorithm>
#include <map>

#include "base/IsControl.h"
#include "base/Parse.h"

namespace {

constexpr std::string_view InKeys = ".#$[]";  // never
constexpr int DeepestPath = 32;
constexpr std::size_t LongestPath = 500;          // it is stored with each value below it
constexpr int MostGaps = 100'000;                 // in all lists of a record, each of which goes into the answer
constexpr std::int64_t LargestRecord = 64 << 20;  // bytes: hundreds of times what an evening leaves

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

struct Branch {
  std::map<std::string, Branch> below;
  std::string leaf = "null";
};

// How long the list is that the keys make; 0 when they are names, or leave too many gaps.
int ListLength(const Branch& branch, int& gaps) {
  int highest = -1;
  for (const auto& [key, child] : branch.below) {
    const auto index = ParseInt(key);
    if (!index || std::to_string(*index) != key || *index < 0) return 0;
    highest = std::max(highest, *index);
  }
  const int size = int(branch.below.size());
  if ((highest > 1000 && highest > 2 * size) || highest - size >= gaps) return 0;
  gaps -= highest + 1 - size;
  return highest + 1;
}

std::string Text(const Branch& branch, int& gaps) {
  if (branch.below.empty()) return branch.leaf;
  std::string text;
  if (const int length = ListLength(branch, gaps)) {
    for (int i = 0; i < length; ++i) {
      const auto item = branch.below.find(std::to_string(i));
      text += (i > 0 ? "," : "") + (item == branch.below.end() ? "null" : Text(item->second, gaps));
    }
    return "[" + text + "]";
  }
  for (const auto& [key, child] : branch.below) text += (text.empty() ? "" : ",") + JsonQuoted(key) + ":" + Text(child, gaps);
  return "{" + text + "}";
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
  Branch root;
  int gaps = MostGaps;
  for (const auto& leaf : memory.Query<CloudLeaf>("select * from cloud where path > ? and path < ?", node + "/", node + "0")) {
    Branch* at = &root;
    for (std::size_t begin = node.size() + 1; begin <= leaf->path.size();) {
      const std::size_t end = std::min(leaf->path.find('/', begin), leaf->path.size());
      at = &at->below[leaf->path.substr(begin, end - begin)];
      begin = end + 1;
    }
    if (JsonText(leaf->value).Root()) at->leaf = leaf->value;  // else the whole record couldn't be read for ever
  }
  return Text(root, gaps);
}
