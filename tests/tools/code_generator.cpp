#include "tools/code/CodeGenerator.h"

#include <gtest/gtest.h>

#include "base/io/WholeFile.h"
#include "tests/TemporaryFolder.h"

using namespace Pellida::CodeGenerator;

TEST(CodeGenerator, RepeatsSectionsInPlace) {
  TemporaryFolder folder;
  WriteWholeFile(folder / "Project/Scripts/Editor/CodeGeneratorTemplate/Row.txt",
                 "class #ClassName# {#ElementTemplate# #ElementValue# #ElementName#;#/ElementTemplate# }; // #note#\n[[<x>]]");
  ClassInfo info{.ClassName = "Shoe"};
  info.CustomDefines.Set("#note#", "new");
  info.ElementTemplate.Set("Heel", "float");
  info.ElementTemplate.Set("Name", "string");
  Replacements one, two;
  one.Set("x", "1");
  two.Set("x", "2");
  info.CustomElementDefines.push_back({"[[", "]]", {one, two}});
  const CodeGenerator generator(folder);
  generator.GenerateCode("Row.txt", folder / "Shoe.h", info);
  EXPECT_EQ(ReadWholeFile(folder / "Shoe.h"), "class Shoe { float Heel; string Name; }; // new\n<1><2>");
  EXPECT_THROW(generator.GenerateCode("None.txt", folder / "None.h", info), std::runtime_error);

  generator.GenerateTaggingClass("tags", "Keys", {"first_name", "Level"});
  const std::string tags = ReadWholeFile(folder / "tags/Keys.h").value_or("");
  EXPECT_NE(tags.find("FirstName = \"first_name\";"), std::string::npos);
  EXPECT_NE(tags.find("Level = \"Level\";"), std::string::npos);
}
