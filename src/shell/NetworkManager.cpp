#include "shell/NetworkManager.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Json.h"
#include "data/LocalizationService.h"
#include "engine/loop/MainThread.h"
#include "messages/Profile.h"
#include "messages/Support.h"
#include "shell/BuildManager.h"
#include "shell/GameManager.h"
#include "shell/ProjectPath.h"

namespace {

constexpr float SecondsForAnswer = 10;

bool HasAnswer(const HttpRequest& request) {
  return request.State() == HttpState::Finished && request.Reply().IsSuccess() && !request.Reply().Body.empty();
}

void AnswerAll(std::vector<NetworkManager::Answer>& callers, const HttpRequest& request) {
  const bool success = HasAnswer(request);
  const std::string& text = success ? request.Reply().Body : std::string();
  for (const auto& callBack : std::exchange(callers, {}))
    Safely("an answer of the server", [&] { callBack(success ? NetworkStatus::SUCCESS : NetworkStatus::FAIL, text); });
}

}  // namespace

void NetworkManager::AddDefaultArgs(HttpRequest& request) const {
  request.AddHeader("Accept", "application/json; charset=UTF-8");
  request.AddHeader("Authorization", Token);
  request.AddHeader("Content-Type", "applcation/json; charset=UTF-8");
  request.AddHeader("locale", LocalizationService::SelectedLanguage().Tag);
}

// The callers of an earlier request under the same key that brought them nothing yet.
NetworkManager::Callers NetworkManager::TakeOver(const std::string& requestKey) {
  const Call& earlier = currentRequest_[requestKey];
  if (!earlier.request || earlier.request->State() == HttpState::Finished) return std::make_shared<std::vector<Answer>>();
  GameManager::LogWarning("Abort " + requestKey);
  earlier.request->Abort();
  return earlier.callers;
}

void NetworkManager::GetResponse(const std::string& function, const std::string& key, const Arguments& additionArgs,
                                 Answer callBack, bool isPosted) {
  const std::string requestKey = Format("{0}_{1}", function, key), url = ProjectPath::CONTEST_SERVER_PATH() + function;
  if (isPosted && !additionArgs.IsEmpty()) return PostRequest(requestKey, url, ToJson(additionArgs), std::move(callBack));

  if (!std::ranges::all_of(additionArgs, FitsIntoHeader, &Arguments::Entry::second))  // typed by the player: no answer would ever come
    return MainThread::Post([callBack = std::move(callBack)] { callBack(NetworkStatus::FAIL, ""); });

  const auto callers = TakeOver(requestKey);
  callers->push_back(std::move(callBack));
  const auto answered = [this, function, callers](const Request& request) {
    if (NetworkHandler.Accept(function, request)) AnswerAll(*callers, *request);
  };
  const Request request = client_.Make(isPosted ? HttpMethod::Post : HttpMethod::Get, url, Weakly(this, answered));
  AddDefaultArgs(*request);
  for (const auto& [name, value] : additionArgs) request->AddHeader(name, value);
  request->ConnectTimeout = request->Timeout = SecondsForAnswer;
  currentRequest_[requestKey] = {request, callers};
  request->Send();
}

void NetworkManager::PostRequest(const std::string& tag, const std::string& url, std::string json, Answer callBack) {
  if (const Request earlier = currentURequest_[tag]) earlier->Abort();
  const auto answered = [callBack = std::move(callBack)](const Request& request) {
    const int status = request->Reply().Status;  // 0 when no answer came
    if (status > 0 && status < 400) callBack(NetworkStatus::SUCCESS, request->Reply().Body);
    else if (status > 0) LogError(request->Url, Format("status {0}", status));
    else if (request->State() != HttpState::Aborted) LogError(request->Url, request->ErrorText());
  };
  const Request request = client_.Make(HttpMethod::Post, url, answered);
  request->Body = std::move(json);
  request->AddHeader("Content-Type", "application/json");
  request->AddHeader("Authorization", Token.empty() ? "1" : Token);
  request->AddHeader("locale", LocalizationService::SelectedLanguage().Tag);
  request->Timeout = float(GameManager::Instance()->NetworkTimeOut);
  currentURequest_[tag] = request;
  request->Send();
}

void NetworkManager::UploadCSFiles(const std::string& fileName, const std::string& base64String, const std::string& support_type,
                                   Answer callBack) {
  const std::string action(SupportFileRequest::Action), url = BuildManager::Info().Endpoints.AWS_UPLOAD_CS_FILE_PATH + action;
  PostRequest(action, url, ToJson(SupportFileRequest{fileName, base64String, support_type}), std::move(callBack));
}

// The token

void NetworkManager::GetToken(Answer callBack) {
  const auto answered = [this, callBack = std::move(callBack)](const Request& request) {
    if (!NetworkHandler.Accept("Token", request)) return;
    if (HasAnswer(*request)) TakeToken(request->Reply().Body, callBack);
    else callBack(NetworkStatus::FAIL, "");
  };
  const std::string url = ProjectPath::CONTEST_SERVER_PATH() + std::string(SignInRequest::Action);
  const Request request = client_.Make(HttpMethod::Get, url, Weakly(this, answered));
  const SignInRequest account{BuildManager::Info().TokenUserName, BuildManager::Info().TokenPassword};
  for (const auto& [name, value] : ArgumentsOf(account)) request->AddHeader(name, value);
  request->Send();
}

void NetworkManager::TakeToken(const std::string& reply, const Answer& callBack) {
  SignInReply signedIn;
  if (!JsonText(reply).Root().Read(signedIn)) return callBack(NetworkStatus::FAIL, "");
  Token = signedIn.token;
  GameManager::Log("Got Token");
  callBack(NetworkStatus::SUCCESS, Token);
}

// The time

void NetworkManager::AskFromTime(std::function<void(NetworkStatus, DateTime)> callBack) {
  const auto waiting = std::make_shared<decltype(callBack)>(std::move(callBack));
  const auto answered = [this, waiting](const Request& request) {
    const bool isAnswer = NetworkHandler.Accept("AskFromTime", request) && HasAnswer(*request);
    const std::string* header = isAnswer ? request->Reply().Header("date") : nullptr;
    const auto date = header ? DateTime::Parse(*header) : std::nullopt;
    if (header) GameManager::Log("Server Time: " + *header);
    const auto tell = std::exchange(*waiting, nullptr);  // the request may be sent again
    if (tell) tell(date ? NetworkStatus::SUCCESS : NetworkStatus::FAIL, date.value_or(DateTime::Min()));
  };
  client_.Make(HttpMethod::Get, BuildManager::Info().Endpoints.TIME_URL, Weakly(this, answered))->Send();
}

void NetworkManager::CheckNetworkConnectionByGetTime(std::function<void(bool)> callBack) {
  AskFromTime([callBack = std::move(callBack)](NetworkStatus status, DateTime) { callBack(status == NetworkStatus::SUCCESS); });
}
