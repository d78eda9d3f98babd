#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "data/stored/Contest.h"

// A contest as the catalogue tells it. It comes round again and again, each time under a number of its own.
struct ContestTemplate {
  // What one of the server's own players wears in it. The number is the look's record in every round.
  struct Look {
    int Id = 0, Guest = 0;
    std::vector<int> Outfit;
  };

  Tovani::KIV::DB::Stored::Contest Contest;
  std::vector<Tovani::KIV::DB::ContestRequirement> Requirements;
  std::vector<Look> Looks;
};

std::filesystem::path NewestCatalogue(const std::filesystem::path& content);  // among the game's downloads

// All of them, read once.
class ContestTemplates {
 public:
  using OfType = std::map<std::string, std::vector<ContestTemplate>>;

  explicit ContestTemplates(const std::filesystem::path& catalogue);
  const OfType& In(std::string_view language) const;  // "zh-TW"; English where there is no such one

 private:
  std::map<std::string, OfType, std::less<>> byLanguage_;
};
