#pragma once
#include "events/ladder/Ladder.h"
#include "shell/TimeManager.h"

// Six levels for the gallery, of which the second and the fifth have to be opened first.
template <class Kind>
std::shared_ptr<Ladder> SampleLadder(std::string name, std::string description, const LadderContent& closed) {
  using enum RewardType;
  static const std::pair<int, RewardData> things[] = {
      {1, {Coin, 400}}, {1, {Gem, 5}},    {2, {Gem, 120}}, {2, {Coin, 3000}}, {2, {Ticket, 3}},   {3, {Coin, 600}},
      {4, {Ticket, 2}}, {4, {Gem, 10}}, {5, {Gem, 300}}, {5, {Product, 901}}, {6, {Coin, 900}}};
  auto ladder = std::make_shared<Kind>();
  ladder->Id = 1, ladder->Name = std::move(name), ladder->Description = std::move(description);
  ladder->EndTime = TimeManager::Instance()->CurrentTime().AddHours(292.1);
  for (const auto& [level, reward] : things) {
    LadderContent content = level == 2 || level == 5 ? closed : LadderContent();
    content.Id = content.Order = int(ladder->ContentList.size()) + 1, content.Level = level, content.Reward = reward;
    ladder->ContentList.push_back(content);
  }
  return ladder;
}
