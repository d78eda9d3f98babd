#pragma once
#include <span>
#include <string>
#include <string_view>

namespace SQLite { class ISQLiteConnection; }

// What a signed-in game shows with its calls. Only digests are stored.
std::string IssueToken(SQLite::ISQLiteConnection& memory, std::string account);
std::string AccountOf(SQLite::ISQLiteConnection& memory, std::string_view token);  // empty when it isn't known

// Whether the token's account may change what is this player's: the first that did, and each machine on which he is signed in.
bool MaySpeakFor(SQLite::ISQLiteConnection& memory, std::string_view token, const std::string& playerId);
bool MayAccountSpeakFor(SQLite::ISQLiteConnection& memory, const std::string& account, const std::string& playerId);

std::string Hex(std::span<const unsigned char> bytes);
std::string RandomHex(int bytes);
