#pragma once
#include <string>
#include <vector>

#include "base/Fields.h"

// A box that fills with gems while one plays. When its time is over the next one takes its place.
struct StylishStash {
  int Id = 0, NextId = 0;
  int Duration = 0;  // in hours
  int GiftProductId = 0;  // for whoever opens it for the first time
  int MinGem = 0, MaxGem = 0;
  std::string StashEmptyImageName, StashHalfImageName, StashFullImageName;
  std::string EventSku;
  float Price = 0;
  struct Fields : FieldList<&StylishStash::Id, &StylishStash::NextId, &StylishStash::Duration, &StylishStash::GiftProductId,
                            &StylishStash::MinGem, &StylishStash::MaxGem, &StylishStash::StashEmptyImageName,
                            &StylishStash::StashHalfImageName, &StylishStash::StashFullImageName, &StylishStash::EventSku,
                            &StylishStash::Price> {};
};

struct StylishStashConfigJson {
  int StylishStashConfigId = 0;
  std::string Key, Value;
  struct Fields : FieldList<&StylishStashConfigJson::StylishStashConfigId, &StylishStashConfigJson::Key, &StylishStashConfigJson::Value> {};
};

struct StylishStashTables {
  std::vector<::StylishStash> StylishStash;
  std::vector<StylishStashConfigJson> StylishStashConfig;
  struct Fields : FieldList<&StylishStashTables::StylishStash, &StylishStashTables::StylishStashConfig> {};
};
