#include "CodeGenerator.h"

#include <stdexcept>

#include "base/io/WholeFile.h"
#include "core/extensions/StringExtension.h"
#include "core/extensions/StringExtensions.h"

namespace Pellida::CodeGenerator {

using StringExtension::ToCamelCase;
using StringExtensions::ReplaceAll;

namespace {

void Apply(std::string& text, const Replacements& replacements) {
  for (const auto& [from, to] : replacements) text = ReplaceAll(std::move(text), from, to);
}

// Puts one copy of what stands between the marks for each set in the section's place.
void Repeat(std::string& text, const CustomElementDefines& section) {
  const std::size_t start = text.find(section.Start), end = text.rfind(section.End);
  if (start == std::string::npos || end == std::string::npos || end <= start + section.Start.size()) return;
  const std::string element = text.substr(start + section.Start.size(), end - start - section.Start.size());
  std::string copies;
  for (const Replacements& set : section.CustomElementTemplate) {
    std::string copy = element;
    Apply(copy, set);
    copies += copy;
  }
  text.replace(start, end + section.End.size() - start, copies);
}

}  // namespace

std::string CodeGenerator::WriteCustomElements(std::string text, const std::vector<CustomElementDefines>& sections) {
  for (const CustomElementDefines& section : sections) Repeat(text, section);
  return text;
}

void CodeGenerator::GenerateCode(std::string_view templateFileName, const std::filesystem::path& outputPath, const ClassInfo& info) const {
  const auto path = folder_ / "tools/code/templates" / templateFileName;
  auto text = ReadWholeFile(path);
  if (!text) throw std::runtime_error("File not exist: " + path.string());
  text = ReplaceAll(std::move(*text), "#ClassName#", info.ClassName);
  Apply(*text, info.CustomDefines);
  CustomElementDefines elements{"#ElementTemplate#", "#/ElementTemplate#", {}};
  for (const auto& [name, value] : info.ElementTemplate) {
    Replacements element;
    element.Set("#ElementName#", name);
    element.Set("#ElementValue#", value);
    elements.CustomElementTemplate.push_back(std::move(element));
  }
  Repeat(*text, elements);
  WriteWholeFile(outputPath, WriteCustomElements(std::move(*text), info.CustomElementDefines));
}

void CodeGenerator::GenerateTaggingClass(const std::filesystem::path& relativeFolder, const std::string& className,
                                         const std::vector<std::string>& names) const {
  std::string constants;
  for (const std::string& name : names) constants += "\n  static constexpr std::string_view " + ToCamelCase(name) + " = \"" + name + "\";";
  WriteWholeFile(folder_ / relativeFolder / (className + ".h"),
                 "///Auto Generated\n///Reference to GenerateTaggingClass\n#pragma once\n#include <string_view>\n\nstruct " +
                     className + " {" + constants + "\n};\n");
}

}  // namespace Pellida::CodeGenerator
