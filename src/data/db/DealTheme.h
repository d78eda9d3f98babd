#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// Some days of deals under one theme, with money on top.
class DealTheme : public SQLite::Row<DealTheme> {
 public:
  int DealThemeId = 0;
  DateTime StartDay, EndDay;
  int Duration = 0;  // hours, once it has started
  int Gem = 0, Cash = 0, Ticket = 0;
  int HoursSinceInstall = 0;  // from the first login to its start
  struct Fields : FieldList<&DealTheme::DealThemeId, &DealTheme::StartDay, &DealTheme::EndDay, &DealTheme::Duration,
                            &DealTheme::Gem, &DealTheme::Cash, &DealTheme::Ticket, &DealTheme::HoursSinceInstall> {};
};

}  // namespace Tovani::KIV::DB
