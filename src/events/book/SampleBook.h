#pragma once
#include "events/book/BookOfTreasureService.h"
#include "shell/TimeManager.h"

// Ten chapters for the gallery. Three are claimed, and the fourth can be.
inline BookOfTreasureService::Book SampleBook() {
  const auto book = std::make_shared<Tovani::KIV::DB::BookOfTreasure>();
  book->BookOfTreasureId = 1, book->Title = "A Novel Idea";
  book->EndTime = TimeManager::Instance()->CurrentTime().AddHours(750.1);
  const RewardData rewards[] = {{RewardType::Coin, 300}, {RewardType::Ticket, 1}, {RewardType::Gem, 10}, {RewardType::Product, 1, 502},
                                {RewardType::Coin, 800}, {RewardType::Gem, 15}, {RewardType::Product, 1, 503}, {RewardType::Ticket, 3},
                                {RewardType::Gem, 25}, {RewardType::Product, 1, 501}};
  int level = 0, tokens = 0;
  for (const auto& [type, amount, contentId] : rewards)
    ++level, book->BookOfTreasureContentList.push_back({level, 1, level, int(type), contentId, amount, tokens += 10 + 10 * level});
  book->UserBookOfTreasure = {1, {1, 1, 1, 0, 0, 0, 0, 0, 0, 0}, 172, 0, book->EndTime};
  return book;
}
