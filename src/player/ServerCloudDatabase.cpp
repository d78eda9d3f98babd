#include "player/ServerCloudDatabase.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Json.h"
#include "base/Log.h"
#include "messages/Arguments.h"
#include "messages/Cloud.h"
#include "shell/GameManager.h"
#include "shell/NetworkManager.h"
#include "shell/ProjectPath.h"

namespace {

constexpr float SecondsForAnswer = 15, SecondsBetweenTries = 2;

// What the server will never take, however often it comes.
bool IsRefused(int status) { return status >= 400 && status < 500 && status != 401 && status != 408 && status != 429; }

}  // namespace

ServerCloudDatabase::ServerCloudDatabase() : waiting_(ProjectPath::SAVE_PATH() + "cloud.waiting") {
  for (std::string& update : waiting_.All()) steps_.push_back({std::move(update)});
  if (!steps_.empty()) MainThread::Post(Weakly(this, [this] { SendNext(); }));
}

void ServerCloudDatabase::Update(const std::string& playerId, const std::string& changes) {
  steps_.push_back({ToJson(ArgumentsOf(CloudUpdateRequest{playerId, changes, sender_, ++updates_}))});
  waiting_.Add(steps_.back().text);
  SendNext();
}

void ServerCloudDatabase::Read(const std::string& playerId, OnRead onRead) {
  steps_.push_back({playerId, std::move(onRead)});
  SendNext();
}

void ServerCloudDatabase::SendNext() {
  if (steps_.empty() || std::exchange(isSending_, true)) return;
  Send(steps_.front());
}

void ServerCloudDatabase::Send(const Step& step) {
  const bool isUpdate = !step.onRead;
  const auto action = isUpdate ? CloudUpdateRequest::Action : CloudReadRequest::Action;
  const auto request = client_.Make(isUpdate ? HttpMethod::Post : HttpMethod::Get, ProjectPath::CONTEST_SERVER_PATH() + std::string(action),
                                    Weakly(this, [this](const std::shared_ptr<HttpRequest>& sent) { Take(*sent); }));
  if (const auto network = NetworkManager::Instance()) request->AddHeader("Authorization", network->Token);
  if (isUpdate) request->Body = step.text;
  else request->AddHeader("player_id", step.text);
  request->ConnectTimeout = request->Timeout = SecondsForAnswer;
  request->Send();
}

void ServerCloudDatabase::Take(const HttpRequest& request) {
  isSending_ = false;
  const int status = request.Reply().Status;
  const bool isDone = request.State() == HttpState::Finished && request.Reply().IsSuccess();
  const std::string error = isDone ? "" : Format("status {0} {1}", status, request.ErrorText());
  if (!isDone && !IsRefused(status)) {
    GiveUpReading(error);
    if (const auto game = GameManager::Instance()) game->Delay(SecondsBetweenTries, Weakly(this, [this] { SendNext(); }));
    return;
  }
  const Step step = std::move(steps_.front());
  if (!isDone && !step.onRead) LogError("The cloud refuses what the player changed", error);
  ForgetFirst();
  if (step.onRead) Safely("a player's record", [&] { step.onRead(request.Reply().Body, error); });
  SendNext();
}

// They would have to wait for updates that don't get through.
void ServerCloudDatabase::GiveUpReading(const std::string& error) {
  std::deque<Step> all = std::exchange(steps_, {});
  std::ranges::copy_if(all, std::back_inserter(steps_), [](const Step& step) { return !step.onRead; });
  for (const Step& step : all)
    if (step.onRead) Safely("a player's record", [&] { step.onRead("", error); });
}

void ServerCloudDatabase::ForgetFirst() {
  steps_.pop_front();
  const bool hasUpdates = std::ranges::any_of(steps_, [](const Step& step) { return !step.onRead; });
  if (!hasUpdates) waiting_.Clear();
}
