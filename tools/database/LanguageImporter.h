#pragma once
#include "TableImporter.h"
#include "data/localization/GlobalNaming.h"
#include "engine/files/DeviceLocale.h"

// The ending of the columns that hold a language's texts: "Title-zh-TW".
std::string_view LanguageSuffix(SystemLanguage language);

// The texts of one language: an id and the columns that end with the language's name. A table without them leaves its
// texts empty.
template <class Row>
class LanguageImporter : public TableImporter<Row> {
 public:
  LanguageImporter(const std::string& csvFilename, SystemLanguage language, CsvRules rules = {})
      : TableImporter<Row>(csvFilename, WithHeaders(std::move(rules), language)) {}

 private:
  // Ids and tags stand in one column for all languages.
  static CsvRules WithHeaders(CsvRules rules, SystemLanguage language) {
    Row::Fields::ForEach([&](auto field) {
      const std::string member(field.Name);
      if (member.ends_with("Id") || member == "Tag") return;
      const std::string header = member + "-" + std::string(LanguageSuffix(language));
      const auto renamed = rules.Headers.find(header);
      rules.Headers.emplace(member, renamed == rules.Headers.end() ? header : renamed->second);
    });
    return rules;
  }
};

// Tags are stored without blanks.
class GlobalNamingImporter : public LanguageImporter<Tovani::KIV::Localization::GlobalNaming> {
 public:
  using LanguageImporter::LanguageImporter;

 protected:
  void Complete(Tovani::KIV::Localization::GlobalNaming& text) override {
    if (!text.Tag) Fail("Tag", "a text needs a tag");
    std::erase(*text.Tag, ' ');
  }
};
