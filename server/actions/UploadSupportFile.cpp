#include "base/Base64.h"
#include "base/Log.h"
#include "base/io/WholeFile.h"
#include "messages/Support.h"
#include "server/GameServer.h"
#include "server/actions/Actions.h"

// Keeps what a player sends with her letter to the support, under the letter's code. The first of a name stays.
Answer UploadSupportFile(const Call& call, World& world) {
  const auto file = call.As<SupportFileRequest>();
  const auto content = FromBase64(file.base64_content);
  const auto place = PathInside(world.Settings.Folder / "support", file.file_name);
  if (!place || place->extension() != ".zip" || !content || content->empty())
    return ErrorAnswer(400, "an archive needs its name and its content");
  if (!std::filesystem::exists(*place)) WriteWholeFile(*place, {reinterpret_cast<const char*>(content->data()), content->size()});
  LogInfo("support file " + JsonQuoted(file.file_name) + " arrived, " + std::to_string(content->size()) + " bytes");
  return JsonAnswer(SupportFileReply{});
}
