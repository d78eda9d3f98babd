#include "server/Polls.h"

#include "base/io/WholeFile.h"
#include "messages/Form.h"
#include "server/GameServer.h"
#include "server/Tables.h"

namespace {

std::string TextOf(const JsonView& poll, std::string_view member) {
  std::string text;
  poll[member].Read(text);
  return text;
}

std::string Question(const std::string& device, std::string_view token) { return device + " " + std::string(token); }

Answer OpenPolls(const std::string& device, World& world) {
  const JsonText file(ReadWholeFile(world.Settings.Cloud / "polls.json").value_or("[]"));
  std::string polls;
  for (std::size_t i = 0; i < file.Root().Size(); ++i) {
    const JsonView poll = file.Root().At(i);
    constexpr auto known = "select count(*) from poll_answers where question = ?";
    if (world.Memory.ExecuteScalar<int>(known, Question(device, TextOf(poll, "PollToken"))) == 0)
      polls += (polls.empty() ? "" : ",") + ("{\"PollRequest\":" + poll.ToText() + "}");
  }
  return {.Body = R"({"status":"0","polls":[)" + polls + "]}"};
}

Answer TakeResponse(const Arguments& fields, std::string_view token, World& world) {
  PollAnswer answer;
  answer.question = Question(*fields.Find("deviceId"), token), answer.response = *fields.Find("response");
  world.Memory.Insert(answer, "or replace");
  return {.Body = R"({"status":"0","response":)" + JsonQuoted(answer.response) + "}"};
}

}  // namespace

Answer AnswerPoll(std::string_view what, const Call& call, World& world) {
  constexpr std::string_view response = "response/", ending = ".json";
  Arguments fields = FromForm(call.Body);
  const std::string device = fields["deviceId"];
  if (device.empty()) return ErrorAnswer(400, "whose device is this?");
  if (what == "registerSession.json") return {.Body = R"({"status":"0","app":{"sessionId":"1","userId":)" + JsonQuoted(device) + "}}"};
  if (what == "smartget.json") return OpenPolls(device, world);
  if (what.starts_with(response) && what.ends_with(ending) && fields.Contains("response"))
    return TakeResponse(fields, what.substr(response.size(), what.size() - response.size() - ending.size()), world);
  return ErrorAnswer(404, "nothing is asked here");
}
