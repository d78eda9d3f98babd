#pragma once
#include "CsvImporter.h"
#include "core/IDataAccessObjectExtensionMethods.h"

// Makes a row object for each line: a member takes the cell under the header that bears its name.
template <class Row>
class TableImporter : public CsvImporter {
 public:
  using CsvImporter::CsvImporter;

  void Import() override {
    ForEachRow([this] {
      auto row = std::make_shared<Row>();
      Fill(*row);
      Complete(*row);
      if constexpr (std::derived_from<Row, Tovani::Data::IDataAccessObject>)  // others go into files
        if (!Rules().OnlyRead) Tovani::Data::IDataAccessObjectExtensionMethods::Create(row);
      Imported.push_back(std::move(row));
    });
  }

  std::vector<std::shared_ptr<Row>> Imported;  // in the order of the file

 protected:
  virtual void Complete(Row&) {}  // what the cells don't say as they stand

 private:
  void Fill(Row& row) {
    Row::Fields::ForEach(row, [this]<class Member>(auto field, Member& member) {
      const std::string header = HeaderOf(std::string(field.Name));
      if (Has(header)) member = Value<Member>(header);
    });
  }
};
