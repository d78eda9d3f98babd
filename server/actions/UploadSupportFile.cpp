#include "base/Json.h"
#include "base/Log.h"
#include "server/actions/Actions.h"

// Takes what a player attaches to a support mail. Nobody reads mails on this machine, so it is only noted.
Answer UploadSupportFile(const Call& call, World&) {
  const JsonText text(call.Body);
  std::string name, content;
  if (!text.Root()["file_name"].Read(name) || !text.Root()["base64_content"].Read(content))
    return ErrorAnswer(400, "a file needs its name and its content");
  LogInfo("support file " + JsonQuoted(name) + " arrived, " + std::to_string(content.size()) + " characters");
  return JsonAnswer({{"success", "1"}});
}
