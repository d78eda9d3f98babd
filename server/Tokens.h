#pragma once
#include <string>
#include <string_view>

namespace SQLite { class ISQLiteConnection; }

// What a signed-in game shows with its calls. Only digests are stored.
std::string IssueToken(SQLite::ISQLiteConnection& memory);
bool IsKnownToken(SQLite::ISQLiteConnection& memory, std::string_view token);

std::string RandomHex(int bytes);
