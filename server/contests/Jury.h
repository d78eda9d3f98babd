#pragma once
#include <filesystem>
#include <unordered_map>

#include "data/stored/Product.h"
#include "server/contests/ContestTemplates.h"

// Looks at how she is dressed: how far she takes the brief beyond what was asked, whether colours and styles go together, and whether
// anything is missing from hair to shoes.
class Jury {
 public:
  using Product = Tovani::KIV::DB::Stored::Product;
  using Pieces = std::vector<const Product*>;

  explicit Jury(const std::filesystem::path& catalogue);

  static constexpr int Perfect = 1000;
  int Judge(const std::vector<int>& outfit, const ContestTemplate& contest) const;

 private:
  std::unordered_map<int, Product> products_;
};
