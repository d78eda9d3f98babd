#pragma once
#include <algorithm>
#include <optional>
#include <string_view>

#include "base/Parse.h"
#include "events/ladder/Ladder.h"
#include "shell/ResourcesManager.h"
#include "shell/TimeManager.h"

// A number among an event's settings, which have a Key and a Value; none when it is missing or no number.
template <class Settings>
std::optional<int> LadderSetting(const Settings& settings, std::string_view key) {
  for (const auto& setting : settings)
    if (setting.Key == key) return ParseInt(setting.Value);
  return std::nullopt;
}

// One event among the rows of its kind: idOf says to which one a row belongs, contentOf what is particular about a step.
template <class Kind>
std::shared_ptr<Kind> ReadLadder(const auto& event, const auto& contents, const auto& texts, auto idOf, auto contentOf) {
  const auto ladder = std::make_shared<Kind>();
  ladder->Id = idOf(event);
  ladder->StartTime = event.StartTime, ladder->EndTime = event.EndTime;
  for (const auto& row : contents) {
    if (idOf(row) != ladder->Id) continue;
    LadderContent& content = ladder->ContentList.emplace_back(contentOf(row));
    content.Level = row.Level, content.Order = row.Order, content.Reward = {RewardType(row.RewardTypeId), row.Value};
  }
  for (const auto& text : texts)
    if (idOf(text) == ladder->Id) ladder->Name = text.Name, ladder->Description = text.Description;
  return ladder;
}

// What is on now is offered once its pictures are here, so that nobody opens it without them; or once it is known that they can't be had.
void OfferWithPictures(const auto& events, auto ladderOf, std::function<void()> offer) {
  std::set<std::string> pictures;
  for (const auto& event : events)
    if (TimeManager::Instance()->IsBetween(event.StartTime, event.EndTime)) pictures.merge(ladderOf(event)->Pictures());
  std::erase_if(pictures, ResourcesManager::Exists);
  if (pictures.empty()) return offer();
  const std::vector<std::string> missing(pictures.begin(), pictures.end());
  ResourcesManager::Instance()->Load(missing, [offer = std::move(offer)](bool) { offer(); }, {});
}
