#pragma once
#include <string>

#include "base/Json.h"
#include "data/sqlite/SQLiteConnection.h"

// A value in the tree of the players' records, by its path: "abcdef/Settings/SOUND_EFFECT".
class CloudLeaf : public SQLite::Row<CloudLeaf> {
 public:
  static constexpr std::string_view TableName = "cloud";
  std::string path, value;  // the value as JSON: a text, a number or a flag
  struct Fields : FieldList<&CloudLeaf::path, &CloudLeaf::value> {};
  struct PrimaryKey : FieldList<&CloudLeaf::path> {};
};

// Sets or removes what stands at each path below the node; a list holds several such changes, one to follow the other. All at once:
// false, with nothing changed, when a path can't be stored or lies below another one of the same change, or it would be too much.
bool UpdateCloud(SQLite::ISQLiteConnection& memory, const std::string& node, JsonView changes);

// All below the node as JSON, or "null". Keys that count from 0 make a list, with null in its gaps.
std::string ReadCloud(SQLite::ISQLiteConnection& memory, const std::string& node);
