#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "base/OrderedMap.h"

namespace Pellida::CodeGenerator {

using Replacements = OrderedMap<std::string, std::string>;

// A section of a template between two marks, repeated once for each set of replacements.
struct CustomElementDefines {
  std::string Start, End;
  std::vector<Replacements> CustomElementTemplate;
};

// What one file is made of.
struct ClassInfo {
  std::string ClassName;
  Replacements CustomDefines;
  Replacements ElementTemplate;  // the repeated elements: name and value
  std::vector<CodeGenerator::CustomElementDefines> CustomElementDefines;
};

// Writes source files of the game from templates, for the people who work on it.
class CodeGenerator {
 public:
  // Templates lie below this folder, in tools/code/templates; so do generated files.
  explicit CodeGenerator(std::filesystem::path folder) : folder_(std::move(folder)) {}

  void GenerateCode(std::string_view templateFileName, const std::filesystem::path& outputPath, const ClassInfo& info) const;

  // A class with one constant for each name: "first_name" is FirstName.
  void GenerateTaggingClass(const std::string& className, const std::vector<std::string>& names) const {
    GenerateTaggingClass("generated", className, names);
  }
  void GenerateTaggingClass(const std::filesystem::path& relativeFolder, const std::string& className,
                            const std::vector<std::string>& names) const;

  static std::string WriteCustomElements(std::string text, const std::vector<CustomElementDefines>& sections);

 private:
  const std::filesystem::path folder_;
};

}  // namespace Pellida::CodeGenerator
