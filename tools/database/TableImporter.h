#pragma once
#include "CsvImporter.h"
#include "core/IDataAccessObjectExtensionMethods.h"
#include "data/sqlite/ISQLiteConnection.h"

// Makes a row object for each line: a member takes the cell under the header that bears its name. The rows go into a table of the
// database that is being built.
template <class Row>
class TableImporter : public CsvImporter {
 public:
  using CsvImporter::CsvImporter;

  void Import() override {
    if constexpr (IsStored)
      if (const auto database = Dao::Connection.lock(); database && !Rules().OnlyRead) database->template CreateTable<Row>();
    Begin();
    ForEachRow([this] {
      auto row = std::make_shared<Row>();
      Fill(*row);
      Complete(*row);
      if constexpr (IsStored)
        if (!Rules().OnlyRead) Dao::Create(row);
      Imported.push_back(std::move(row));
    });
  }

  std::vector<std::shared_ptr<Row>> Imported;  // in the order of the file

 protected:
  using Dao = Tovani::Data::IDataAccessObjectExtensionMethods;

  virtual void Begin() {}         // before the first line
  virtual void Complete(Row&) {}  // what the cells don't say as they stand

 private:
  static constexpr bool IsStored = std::derived_from<Row, Tovani::Data::IDataAccessObject>;  // others go into files

  void Fill(Row& row) {
    Row::Fields::ForEach(row, [this]<class Member>(auto field, Member& member) {
      const std::string header = HeaderOf(std::string(field.Name));
      if (Has(header)) member = Value<Member>(header);
    });
  }
};
