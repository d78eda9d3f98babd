#pragma once
#include "data/Remembered.h"
#include "data/sqlite/Row.h"

struct DealThemeObject;
namespace Tovani::KIV::Localization { class DealTheme; }

namespace Tovani::KIV::DB {

class Deal;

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

  std::string Title() const;

  // Below the content root.
  std::string ImagePath() const;
  std::string BannerImagePath() const;
  std::string IconImagePath() const;

  std::vector<std::shared_ptr<Deal>> DealList() const;
  int ItemCount() const;  // products of all its deals
  std::shared_ptr<::DealThemeObject> DealThemeObject() const;  // what the player has made of it, if anything

 private:
  Remembered<Localization::DealTheme> lang_;
  RememberedList<Deal> deals_;
};

}  // namespace Tovani::KIV::DB
