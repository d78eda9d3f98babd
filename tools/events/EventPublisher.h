#pragma once
#include <filesystem>

#include "LanguageImporter.h"
#include "Season.h"
#include "base/Format.h"
#include "base/Json.h"
#include "base/io/WholeFile.h"
#include "data/LocalizationService.h"
#include "events/EachYear.h"

// How a row of an event is read from its table, where a cell needs more than its type:
//   template <> struct ImporterOf<SpinWheelTier> { using Type = SpinWheelTierImporter; };
template <class Row> struct ImporterOf { using Type = TableImporter<Row>; };

// Writes the lists of an event as the game will fetch them (shell/EventFiles.h), from the tables of the same names. What the players read
// comes from the localization tables, a file for each language. Events with dates are written again for some years after the first. A row
// that can't be read is named and left out.
class EventPublisher {
 public:
  EventPublisher(std::filesystem::path folder, std::string feature, int laterYears = 0, const Season* season = nullptr)
      : folder_(std::move(folder)), feature_(std::move(feature)), laterYears_(laterYears), season_(season) {}

  template <class Tables>
  void Publish() const {
    Tables::Fields::ForEach([this]<class Field>(Field field) {
      PublishList<typename RowIn<typename Field::Type>::Type>(std::string(field.Name));
    });
  }

 private:
  template <class Rows> struct RowIn;
  template <class Row> struct RowIn<std::vector<Row>> { using Type = Row; };
  template <class Row> struct RowIn<std::vector<std::shared_ptr<Row>>> { using Type = Row; };

  template <class Row>
  void PublishList(const std::string& name) const {
    if (!name.starts_with("{0}/")) {
      typename ImporterOf<Row>::Type importer(Format("KIV Balancing - {0}.csv", name), Guarded<Row>(name));
      return Write(name, std::move(importer));
    }
    const std::string table = name == "{0}/language.db" ? feature_ : name.substr(4, name.rfind('/') - 4);
    for (const auto& language : Tovani::KIV::Localization::LocalizationService::SupportLanguages())
      Write(Format(name, language.Tag), LanguageImporter<Row>(Format("KIV Localization - {0}.csv", table), language.SystemLanguage,
                                                              Guarded<Row>(table)));
  }

  template <class Row>
  static CsvRules Guarded(const std::string& table) {
    std::vector<std::string> columns;  // the first one numbers the rows
    Row::Fields::ForEach([&](auto field) { columns.emplace_back(field.Name); });
    return {.Guard = CsvRules::RowGuard{table + ": ", columns.front(), ""}};
  }

  template <class Importer>
  void Write(const std::string& name, Importer importer) const {
    importer.Import();
    if (season_) season_->Pick(importer.Imported);
    AddLaterYears(importer.Imported);
    WriteWholeFile(folder_ / (name + ".json"), ToJson(importer.Imported));
  }

  template <class Row>
  void AddLaterYears(std::vector<std::shared_ptr<Row>>& rows) const {
    bool belongsToEvent = false;  // settings don't
    Row::Fields::ForEach([&](auto field) { belongsToEvent |= field.Name == feature_ + "Id"; });
    const std::size_t count = belongsToEvent ? rows.size() : 0;
    for (int year = 1; year <= laterYears_; ++year)
      for (std::size_t i = 0; i < count; ++i) rows.push_back(std::make_shared<Row>(InYear(*rows[i], year)));
  }

  template <class Row>
  Row InYear(Row row, int year) const {
    Row::Fields::ForEach(row, [&]<class Member>(auto field, Member& member) {
      const std::string_view name = field.Name;
      if constexpr (std::is_same_v<Member, DateTime>) member = member.AddSeconds(1).AddMonths(12 * year).AddSeconds(-1);  // leap days, too
      if constexpr (std::is_same_v<Member, int>)
        if (name == feature_ + "Id" || name == feature_ + "ContentId") member += EachYear * year;
    });
    return row;
  }

  const std::filesystem::path folder_;
  const std::string feature_;
  const int laterYears_;
  const Season* const season_;  // none: all that the tables hold
};
