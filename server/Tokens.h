#pragma once
#include <string>
#include <string_view>

namespace SQLite { class ISQLiteConnection; }

// What a signed-in game shows with its calls. Only digests are stored.
std::string IssueToken(SQLite::ISQLiteConnection& memory, std::string account);
bool IsKnownToken(SQLite::ISQLiteConnection& memory, std::string_view token);

// Whether the token's account may change what is this player's.
bool MaySpeakFor(SQLite::ISQLiteConnection& memory, std::string_view token, const std::string& playerId);

std::string RandomHex(int bytes);
