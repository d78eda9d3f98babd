#pragma once
#include <string>
#include <string_view>

class Database;

// What a signed-in game shows with its calls. Only digests are stored.
std::string IssueToken(Database& database);
bool IsKnownToken(Database& database, std::string_view token);

std::string RandomHex(int bytes);
