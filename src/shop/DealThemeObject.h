#pragma once
#include "base/DateTime.h"
#include "base/Fields.h"

// What the player has made of one deal theme.
struct DealThemeObject {
  int DealThemeId = 0;
  DateTime StartDate, EndDate;
  bool IsPurchased = false;
  bool HasRead = false;

  bool IsActive(DateTime now) const { return StartDate <= now && now < EndDate; }

  struct Fields : FieldList<&DealThemeObject::DealThemeId, &DealThemeObject::StartDate, &DealThemeObject::EndDate,
                            &DealThemeObject::IsPurchased, &DealThemeObject::HasRead> {};
};
