#include "rewards/PolljoyService.h"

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

Arguments DeviceFields() {
  return {{"appId", BuildManager::Info().PolljoyAppId}, {"deviceId", SystemInfo::DeviceUniqueIdentifier()},
          {"deviceModel", SystemInfo::DeviceModel()}, {"osVersion", std::string(Platform) + " " + SystemInfo::OperatingSystem()}};
}

bool HasBought() {
  return std::ranges::any_of(Service<UserDataService>()->IAPObjectDic, [](const auto& bought) { return bought.second->IsPurchased; });
}

}  // namespace

std::string PolljoyService::Tag() {
  std::string tag = StringExtensions::ToLower(SystemInfo::DeviceUniqueIdentifier());
  std::erase_if(tag, [](char c) { return !((c >= 'a' && c <= 'z') || (c >= '0' && c <= '9')); });
  return StringExtensions::InvertCase(tag.substr(0, 10));
}

void PolljoyService::StartSession() {
  if (std::exchange(isStarting_, true)) return;
  Post("registerSession.json", DeviceFields(), [this](const JsonView& reply) {
    isStarting_ = false;
    reply["app"]["sessionId"].Read(sessionId_);
    reply["app"]["userId"].Read(userId_);
    const auto waiting = std::exchange(waiting_, nullptr);
    if (waiting && userId_.empty()) waiting(false, {});
    else if (waiting) GetPoll(waiting);
  });
}

void PolljoyService::GetPoll(Fetched callBack) {
  if (userId_.empty()) {
    if (const auto earlier = std::exchange(waiting_, std::move(callBack))) earlier(false, {});
    return StartSession();
  }
  const UserData& player = *Service<UserDataService>()->UserData;
  Arguments fields = DeviceFields();
  for (const auto& [name, value] : Arguments{
           {"platform", std::string(Platform)}, {"appVersion", BuildManager::Info().ApplicationVersion}, {"sessionId", sessionId_},
           {"sessionCount", ToText(player.Session())}, {"timeSinceInstall", ToText(player.DaysInstalled())},
           {"userType", HasBought() ? "Pay" : "Non-Pay"}, {"level", ToText(player.UserLevel())}, {"tags", Tag()}})
    fields.Add(name, value);
  Post("smartget.json", fields, [callBack](const JsonView& reply) {
    std::vector<InBoxPoll> polls(reply["polls"].Size());
    for (std::size_t i = 0; i < polls.size(); ++i) reply["polls"].At(i)["PollRequest"].Read(polls[i]);
    callBack(bool(reply), polls);
  });
}

void PolljoyService::SendPollResponse(const std::string& token, const std::string& response) {
  Post("response/" + messages::Escaped(token) + ".json",
       {{"deviceId", SystemInfo::DeviceUniqueIdentifier()}, {"sessionId", sessionId_}, {"response", response}}, [](const JsonView&) {});
}

void PolljoyService::Post(const std::string& what, const Arguments& fields, Answered answered) {
  const auto finished = [answered](const std::shared_ptr<HttpRequest>& request) {
    const JsonText reply(request->State() == HttpState::Finished && request->Reply().IsSuccess() ? request->Reply().Body : "");
    const std::string status = reply.Root()["status"].ToText();
    answered(status == "0" || status == "\"0\"" ? reply.Root() : JsonView());
  };
  const auto request = client_.Make(HttpMethod::Post, BuildManager::Info().Endpoints.PJ_API_PATH + "2.2/poll/" + what, Weakly(this, finished));
  request->AddHeader("Content-Type", "Application/x-www-form-urlencoded");
  request->Body = ToForm(fields);
  request->Timeout = 20;
  request->Send();
}
