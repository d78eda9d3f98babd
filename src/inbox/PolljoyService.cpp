#include "inbox/PolljoyService.h"

#include <algorithm>

#include "base/Json.h"
#include "core/diagnostics/SystemInfo.h"
#include "core/extensions/StringExtensions.h"
#include "messages/Form.h"
#include "player/UserDataService.h"
#include "shell/BuildManager.h"
#include "shell/ServiceManager.h"
#include "shop/IAPObject.h"

namespace {

constexpr std::string_view Platform = "android";  // which the service knows

PollSessionRequest FromThisDevice() {
  PollSessionRequest request;
  request.appId = BuildManager::Info().PolljoyAppId;
  request.deviceId = SystemInfo::DeviceUniqueIdentifier();
  request.deviceModel = SystemInfo::DeviceModel();
  request.osVersion = std::string(Platform) + " " + SystemInfo::OperatingSystem();
  return request;
}

bool HasBought() {
  return std::ranges::any_of(Service<UserDataService>()->IAPObjectDic, [](const auto& bought) { return bought.second->IsPurchased; });
}

}  // namespace

bool PolljoyService::IsGift(const InBoxPoll& poll) {
  return poll.Type != "T" && poll.ChoiceImageUrl.size() < 2 && poll.Choices.size() < 2 && poll.VirtualAmount >= 1;
}

std::string PolljoyService::Tag() {
  std::string tag = StringExtensions::ToLower(SystemInfo::DeviceUniqueIdentifier());
  std::erase_if(tag, [](char c) { return !((c >= 'a' && c <= 'z') || (c >= '0' && c <= '9')); });
  return StringExtensions::InvertCase(tag.substr(0, 10));
}

void PolljoyService::StartSession() {
  if (std::exchange(isStarting_, true)) return;
  Post(PollSessionRequest::Action, ArgumentsOf(FromThisDevice()), [this](const JsonView& answer) {
    isStarting_ = false;
    PollSessionReply reply;
    answer.Read(reply);
    session_ = reply.app;
    const auto waiting = std::exchange(waiting_, nullptr);
    if (waiting && session_.userId.empty()) waiting(false, {});
    else if (waiting) GetPoll(waiting);
  });
}

void PolljoyService::GetPoll(Fetched callBack) {
  if (session_.userId.empty()) {
    if (const auto earlier = std::exchange(waiting_, std::move(callBack))) earlier(false, {});
    return StartSession();
  }
  const UserData& player = Player();
  OpenPollsRequest request{FromThisDevice()};
  request.platform = Platform;
  request.appVersion = BuildManager::Info().ApplicationVersion;
  request.sessionId = session_.sessionId;
  request.sessionCount = player.Session();
  request.timeSinceInstall = player.DaysInstalled();
  request.userType = HasBought() ? "Pay" : "Non-Pay";
  request.level = player.UserLevel();
  request.tags = Tag();
  Post(OpenPollsRequest::Action, ArgumentsOf(request), [callBack](const JsonView& answer) {
    OpenPollsReply<InBoxPoll> reply;
    const bool success = answer.Read(reply);
    std::vector<InBoxPoll> polls;
    for (auto& poll : reply.polls) polls.push_back(std::move(poll.PollRequest));
    callBack(success, polls);
  });
}

void PolljoyService::SendPollResponse(const std::string& token, const std::string& response) {
  const PollResponseRequest request{SystemInfo::DeviceUniqueIdentifier(), session_.sessionId, response};
  Post(std::string(PollResponseRequest::Action) + messages::Escaped(token) + ".json", ArgumentsOf(request), [](const JsonView&) {});
}

void PolljoyService::Post(std::string_view what, const Arguments& fields, Answered answered) {
  const auto finished = [answered](const std::shared_ptr<HttpRequest>& request) {
    const JsonText reply(request->State() == HttpState::Finished && request->Reply().IsSuccess() ? request->Reply().Body : "");
    const std::string status = reply.Root()["status"].ToText();
    answered(status == "0" || status == "\"0\"" ? reply.Root() : JsonView());
  };
  const std::string url = BuildManager::Info().Endpoints.PJ_API_PATH + "2.2/poll/" + std::string(what);
  const auto request = client_.Make(HttpMethod::Post, url, Weakly(this, finished));
  request->AddHeader("Content-Type", "Application/x-www-form-urlencoded");
  request->Body = ToForm(fields);
  request->Timeout = 20;
  request->Send();
}
