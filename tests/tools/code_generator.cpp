#include "tools/code/CodeGenerator.h"

#include <gtest/gtest.h>

#include "base/Json.h"
#include "base/io/WholeFile.h"
#include "tests/TemporaryFolder.h"
#include "tools/code/NewFiles.h"

using namespace Pellida::CodeGenerator;

TEST(CodeGenerator, RepeatsSectionsInPlace) {
  TemporaryFolder folder;
  WriteWholeFile(folder / "tools/code/templates/Row.txt",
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

TEST(NewFiles, BeginAScreenOnce) {
  TemporaryFolder project;
  std::filesystem::create_directories(project / "tools/code");
  std::filesystem::create_directory_symlink(std::filesystem::absolute("../tools/code/templates"), project / "tools/code/templates");
  WriteScreen(project, "events/InviteView", {"Title:Text", "SendBtn:Button", "Guests:GuestList"});
  const std::string header = ReadWholeFile(project / "src/events/InviteView.h").value_or("");
  EXPECT_NE(header.find("  Ref<Button> CloseBtn;\n  Ref<::Button> SendBtn;\n  Ref<::GuestList> Guests;\n"), std::string::npos);
  EXPECT_NE(header.find("&InviteView::CloseBtn, &InviteView::SendBtn, &InviteView::Guests>"), std::string::npos);
  EXPECT_TRUE(ReadWholeFile(project / "src/events/InviteView.cpp").value_or("").starts_with("#include \"events/InviteView.h\"\n"));
  const std::string layout = ReadWholeFile(project / "content/layouts/InviteView.json").value_or("");
  EXPECT_EQ(JsonText(layout).Root().Kind(), JsonKind::Object);
  for (const std::string& text : {header, layout}) EXPECT_EQ(text.find("Template#"), std::string::npos);
  EXPECT_THROW(WriteScreen(project, "events/InviteView", {}), std::runtime_error);
}
