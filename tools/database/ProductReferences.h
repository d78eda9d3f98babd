#pragma once
#include "CsvImporter.h"

// Only the products that a table names, from rows that reward a product. Writes nothing.
class ProductReferences : public CsvImporter {
 public:
  // With a type column a product may be named once; without one the first row counts.
  ProductReferences(const std::string& csvFilename, std::string productHeader, std::string typeHeader = "", CsvRules rules = {})
      : CsvImporter(csvFilename, std::move(rules)), product_(std::move(productHeader)), type_(std::move(typeHeader)) {}

  void Import() override;

  std::map<int, int> LineOf;  // by product

 private:
  const std::string product_, type_;
};
