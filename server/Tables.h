#pragma once
#include "data/sqlite/SQLiteConnection.h"

// What the server remembers, in one SQLite file. Other servers of the same player may be writing into it.

// A sign-in that holds. Only the token's digest is stored.
class KnownToken : public SQLite::Row<KnownToken> {
 public:
  static constexpr std::string_view TableName = "tokens";
  std::string digest;
  struct Fields : FieldList<&KnownToken::digest> {};
};

class PlayerName : public SQLite::Row<PlayerName> {
 public:
  static constexpr std::string_view TableName = "players";
  std::string id, name;
  struct Fields : FieldList<&PlayerName::id, &PlayerName::name> {};
};

void CreateTables(SQLite::ISQLiteConnection& memory);  // those that are missing
