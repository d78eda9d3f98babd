#include "base/Log.h"
#include "messages/Support.h"
#include "server/actions/Actions.h"

// Takes what a player attaches to a support mail. Nobody reads mails on this machine, so it is only noted.
Answer UploadSupportFile(const Call& call, World&) {
  const auto file = call.As<SupportFileRequest>();
  if (file.file_name.empty() || file.base64_content.empty()) return ErrorAnswer(400, "a file needs its name and its content");
  LogInfo("support file " + JsonQuoted(file.file_name) + " arrived, " + std::to_string(file.base64_content.size()) + " characters");
  return JsonAnswer(SupportFileReply{});
}
