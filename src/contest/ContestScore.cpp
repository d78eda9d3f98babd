#include "contest/ContestScore.h"

#include <algorithm>
#include <cstdint>

#include "base/Parse.h"

int PercentOf(const std::optional<std::string>& text) {
  const std::string given = text.value_or("");
  return std::clamp(ParseInt(given.substr(0, given.find_first_of("%."))).value_or(0), 0, 100);
}

// The last one's score: the more took part, the lower.
static int LowestScore(int totalUser, int baseScore) {
  constexpr struct { int users, score; } Steps[] = {{100, 97}, {150, 95}, {300, 92}, {500, 85}, {1000, 77}};
  for (const auto& [users, score] : Steps)
    if (totalUser <= users) return score;
  return baseScore;
}

int GetContestScore(int rank, int totalUser, int baseScore) {
  if (rank == 1) return 100;
  if (totalUser == 0) return baseScore;
  const int lowest = LowestScore(totalUser, baseScore);
  if (rank >= totalUser) return lowest;
  return int(std::clamp<std::int64_t>(100 - std::int64_t(100 - lowest) * rank / totalUser, 50, 99));
}
