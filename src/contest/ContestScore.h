#pragma once
#include <optional>
#include <string>

int PercentOf(const std::optional<std::string>& text);  // 75 for "75%"

// What a rank among so many looks is worth, in percent. The base is for those who were alone, or last of very many.
int GetContestScore(int rank, int totalUser, int baseScore);
