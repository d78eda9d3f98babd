#include "shell/NetworkHandler.h"

#include "base/Format.h"
#include "engine/http/HttpRequest.h"
#include "engine/loop/MainThread.h"
#include "shell/FirebaseCrashlyticsService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"

namespace {

void LogNetworkFail(const HttpRequest& request, EventParameters more) {
  EventParameters parameters = {{"Uri", request.Url}, {"StatusCode", ToText(request.Reply().Status)}};
  for (auto& [key, value] : more) parameters.Add(key, std::move(value));
  Service<StatisticsService>()->LogEvent("networkFail", parameters);
}

void ReportBrokenLine(const HttpRequest& request) {
  const std::string& message = request.ErrorText();
  GameManager::LogError(Format("network error: {0}", message));
  FirebaseCrashlyticsService::Log(message);
  LogNetworkFail(request, {{"Type", "HTTPRequestStates.Error"}, {"Message", message}});
}

}  // namespace

bool NetworkHandler::Accept(std::string_view tag, const Request& request) {
  switch (request->State()) {
    case HttpState::Finished: return AcceptReply(request);
    case HttpState::Aborted: return false;
    case HttpState::Error:
      MainThread::Post([request] { ReportBrokenLine(*request); });
      return false;
    case HttpState::ConnectionTimedOut:
    case HttpState::TimedOut:
      GameManager::LogError(Format("network {0} {1}", request->State(), tag));
      return false;
    default: return true;
  }
}

bool NetworkHandler::AcceptReply(const Request& request) {
  const int status = request->Reply().Status;
  if (status < 400) {
    if (status < 300) ServerAnswered.Emit();
    return true;
  }
  if (InternalRetryCount < MaxInternalRetry) {
    ++InternalRetryCount;
    request->Send();
  } else {
    InternalRetryCount = 0;
    MainThread::Post(Weakly(this, [this, request] { ReportFailure(request); }));
  }
  return false;
}

void NetworkHandler::ReportFailure(const Request& request) {
  GameManager::LogError(Format("network error: {0}\n{1}", request->Reply().Status, request->Url));
  LogNetworkFail(*request, {{"Type", "HTTPRequestStates.Finished"}});
  ServerFailed.Emit(request);
}
