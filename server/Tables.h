#pragma once
#include "data/sqlite/SQLiteConnection.h"

// What the server remembers, in one SQLite file. Other servers of the same player may be writing into it.

// A sign-in that holds. Only the token's digest is stored.
class KnownToken : public SQLite::Row<KnownToken> {
 public:
  static constexpr std::string_view TableName = "account_tokens";
  std::string digest, account;
  struct Fields : FieldList<&KnownToken::digest, &KnownToken::account> {};
};

// Whose a player is: the account's that first spoke for him.
class PlayerOwner : public SQLite::Row<PlayerOwner> {
 public:
  static constexpr std::string_view TableName = "owners";
  std::string id, account;
  struct Fields : FieldList<&PlayerOwner::id, &PlayerOwner::account> {};
};

class PlayerName : public SQLite::Row<PlayerName> {
 public:
  static constexpr std::string_view TableName = "players";
  std::string id, name;
  struct Fields : FieldList<&PlayerName::id, &PlayerName::name> {};
};

void CreateTables(SQLite::ISQLiteConnection& memory);  // those that are missing
