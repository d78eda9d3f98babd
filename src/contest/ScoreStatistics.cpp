#include "contest/ScoreStatistics.h"

#include <cmath>

#include "player/UserDataService.h"
#include "shell/ServiceManager.h"

void CountScore(int scorePercent) {
  const auto& service = Service<UserDataService>();
  UserData& player = *service->UserData;
  if (scorePercent > player.TopScore()) player.SetTopScore(scorePercent);
  const int results = service->SubmittedChallengeCount() - player.WaitingResultChallengeCount();
  if (results < 1) return LogError("A result came, and nothing was submitted");
  const float average = (float(scorePercent) + float(player.AvergeChallengeScore() * (results - 1))) / float(results);
  player.SetAvergeChallengeScore(int(std::nearbyint(average)));
  service->Save(false);
}
