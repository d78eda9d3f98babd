#include "base/Base64.h"
#include "base/io/WholeFile.h"
#include "messages/Support.h"
#include "server/GameServer.h"
#include "server/Tables.h"
#include "server/Tokens.h"
#include "server/actions/Actions.h"

namespace {

// However much an account sends, the oldest gives way to the newest. Those who aren't signed in share one.
void MakeRoom(const std::string& name, const std::string& account, const std::filesystem::path& folder, SQLite::ISQLiteConnection& memory) {
  constexpr auto tooOld = "select * from support_files where account = ? order by rowid desc limit -1 offset 20";
  SupportFile sent;
  sent.name = name, sent.account = account;
  memory.Insert(sent, "or replace");
  for (const auto& old : memory.Query<SupportFile>(tooOld, account)) {
    std::filesystem::remove(*PathInside(folder, old->name));
    memory.Delete(*old);
  }
}

}  // namespace

// Keeps what a player sends with her letter to the support, under the letter's code. The first of a name stays.
Answer UploadSupportFile(const Call& call, World& world) {
  constexpr std::size_t LongestName = 100;
  const auto file = call.As<SupportFileRequest>();
  const auto content = FromBase64(file.base64_content);
  const auto folder = world.Settings.Folder / "support";
  const auto place = PathInside(folder, file.file_name);
  const bool isName = place && place->parent_path() == folder && place->extension() == ".zip" && file.file_name.size() <= LongestName;
  if (!isName || !content || content->empty())
    return ErrorAnswer(400, "an archive needs its name and its content");
  if (!std::filesystem::exists(*place)) {
    WriteWholeFile(*place, {reinterpret_cast<const char*>(content->data()), content->size()}, FileAccess::OwnerOnly);
    MakeRoom(file.file_name, AccountOf(world.Memory, call.Header("Authorization")), folder, world.Memory);
  }
  return JsonAnswer(SupportFileReply{});
}
