#include "NewFiles.h"

#include <stdexcept>

#include "CodeGenerator.h"
#include "base/Format.h"
#include "data/sqlite/SQLiteConnection.h"

using namespace Pellida::CodeGenerator;
namespace fs = std::filesystem;

namespace {

ClassInfo InfoOf(const fs::path& screen, const std::vector<std::string>& widgets) {
  ClassInfo info{.ClassName = screen.filename()};
  std::string fields;
  for (const std::string& widget : widgets) {
    const std::size_t colon = widget.find(':');
    if (colon == std::string::npos) throw std::invalid_argument(widget + " says no kind, as in SendBtn:Button");
    const std::string name = widget.substr(0, colon);
    if (name == "Title" || name == "CloseBtn") continue;  // each screen begins with them
    info.ElementTemplate.Set(name, widget.substr(colon + 1));
    fields += Format(", &{0}::{1}", info.ClassName, name);
  }
  info.CustomDefines.Set("#Fields#", fields);
  info.CustomDefines.Set("#Folder#", screen.parent_path());
  return info;
}

std::vector<std::string> NamesIn(const fs::path& database, std::string_view column, std::string_view table) {
  SQLite::SQLiteConnection file(database, SQLite::ReadWrite);
  std::vector<std::string> names;
  for (const auto& row : file.Query(Format("select {0} from {1} order by rowid", column, table)))
    names.push_back(std::get<std::string>(row[0]));
  return names;
}

}  // namespace

void WriteScreen(const fs::path& project, const fs::path& screen, const std::vector<std::string>& widgets) {
  const ClassInfo info = InfoOf(screen, widgets);
  const std::string source = project / "src" / screen;
  const fs::path layout = project / "content/layouts" / (info.ClassName + ".json");
  const std::pair<const char*, fs::path> files[] = {{"ViewClassTemplate.h.txt", source + ".h"},
                                                    {"ViewClassTemplate.cpp.txt", source + ".cpp"},
                                                    {"ViewClassTemplate.json.txt", layout}};
  for (const auto& [pattern, file] : files)
    if (fs::exists(file)) throw std::runtime_error(file.string() + " is there already");
  for (const auto& [pattern, file] : files) CodeGenerator(project).GenerateCode(pattern, file, info);
}

void WriteTags(const fs::path& databases, const fs::path& folder) {
  const CodeGenerator generator(folder);
  const fs::path game = databases / "app.db";
  generator.GenerateTaggingClass("", "GeneralConfigTag", NamesIn(game, "key", "general_config"));
  generator.GenerateTaggingClass("", "PopupTag", NamesIn(game, "tag", "popup"));
  generator.GenerateTaggingClass("", "InboxMsgTag", NamesIn(game, "tag", "inbox_msg"));
  generator.GenerateTaggingClass("", "GlobalNamingTag", NamesIn(databases / "en/language.db", "tag", "global_naming"));
}
