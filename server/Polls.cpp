#include "server/Polls.h"

#include <algorithm>

#include "base/io/WholeFile.h"
#include "messages/Form.h"
#include "messages/Polls.h"
#include "server/GameServer.h"
#include "server/Tables.h"

namespace {

constexpr std::size_t LongestAnswer = 2000;  // in bytes: more than the game lets anybody write
constexpr std::size_t LargestForm = 64 << 10;

struct Poll {
  std::string PollToken;
  struct Fields : FieldList<&Poll::PollToken> {};
};

std::string AllPolls(const World& world) { return ReadWholeFile(world.Settings.Cloud / "polls.json").value_or("[]"); }

std::string Question(const std::string& device, std::string_view token) { return device + " " + std::string(token); }

// Some are for a later week of hers.
Answer TellOpenPolls(const OpenPollsRequest& request, World& world) {
  const JsonText file(AllPolls(world));
  OpenPollsReply<JsonView> reply;
  for (std::size_t i = 0; i < file.Root().Size(); ++i) {
    const JsonView poll = file.Root().At(i);
    std::string token;
    int days = 0;
    poll["PollToken"].Read(token), poll["AfterDays"].Read(days);
    constexpr auto known = "select count(*) from poll_answers where question = ?";
    const bool isAnswered = world.Memory.ExecuteScalar<int>(known, Question(request.deviceId, token)) > 0;
    if (!isAnswered && request.timeSinceInstall >= days) reply.polls.push_back({poll});
  }
  return JsonAnswer(reply);
}

// Only answers to what is asked, so that a player can't leave more than these.
bool IsAsked(std::string_view token, const World& world) {
  std::vector<Poll> polls;
  JsonText(AllPolls(world)).Root().Read(polls);
  return std::ranges::find(polls, token, &Poll::PollToken) != polls.end();
}

// Nobody signs in for this, and anybody can invent devices: the oldest answers give way to the newest.
Answer TakeResponse(const PollResponseRequest& request, std::string_view token, World& world) {
  if (!IsAsked(token, world) || request.response.size() > LongestAnswer) return ErrorAnswer(400, "nobody has asked for this");
  PollAnswer answer;
  answer.question = Question(request.deviceId, token), answer.response = request.response;
  world.Memory.Insert(answer, "or replace");
  world.Memory.Execute("delete from poll_answers where rowid <= (select max(rowid) from poll_answers) - 200");
  return JsonAnswer(PollResponseReply{.response = request.response});
}

}  // namespace

Answer AnswerPoll(std::string_view what, const Call& call, World& world) {
  constexpr std::string_view response = PollResponseRequest::Action, ending = ".json";
  if (call.Body.size() > LargestForm) return ErrorAnswer(400, "nobody has that much to say");
  const Arguments fields = FromForm(call.Body);
  const auto sent = [&](std::string_view name) {
    const std::string* value = fields.Find(std::string(name));
    return value ? *value : "";
  };
  const auto request = RequestFrom<PollResponseRequest>(sent);
  if (request.deviceId.empty() || request.deviceId.size() > LongestAnswer) return ErrorAnswer(400, "whose device is this?");
  if (what == PollSessionRequest::Action) return JsonAnswer(PollSessionReply{.app = {.sessionId = "1", .userId = request.deviceId}});
  if (what == OpenPollsRequest::Action) return TellOpenPolls(RequestFrom<OpenPollsRequest>(sent), world);
  if (what.starts_with(response) && what.ends_with(ending) && fields.Contains("response"))
    return TakeResponse(request, what.substr(response.size(), what.size() - response.size() - ending.size()), world);
  return ErrorAnswer(404, "nothing is asked here");
}
