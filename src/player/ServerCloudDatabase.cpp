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

constexpr float SecondsForAnswer = 15, SecondsBetweenTries = 2, SecondsBetweenLooks = 0.1f;

// What the server will never take, however often it comes.
bool IsRefused(int status) { return status >= 400 && status < 500 && status != 401 && status != 408 && status != 429; }

// Whether this comes from the game's server. In its place may be a page of whoever runs the network, which says 200 to everything.
bool IsFromServer(const HttpReply& reply, bool isUpdate) {
  if (reply.IsSuccess() && !isUpdate) return reply.Header(CloudUpdateRequest::LastUpdate) != nullptr;
  return bool(JsonText(reply.Body).Root()[reply.IsSuccess() ? "success" : "error"]);
}

}  // namespace

std::string ServerCloudDatabase::Step::Player() const {
  std::string id;
  return !onRead && JsonText(text).Root()["player_id"].Read(id) ? id : text;
}

ServerCloudDatabase::ServerCloudDatabase() : waiting_(ProjectPath::SAVE_PATH() + "cloud.waiting") {
  for (std::string& update : waiting_.All()) steps_.push_back({std::move(update)});
  if (!steps_.empty()) MainThread::Post(Weakly(this, [this] { SendNext(); }));
}

void ServerCloudDatabase::Update(const std::string& playerId, const std::string& changes) {
  if (overtaken_.contains(playerId)) return;
  CloudUpdateRequest update{playerId, changes, sender_, ++updates_};
  if (const auto known = known_.find(playerId); known != known_.end()) update.after = known->second;
  steps_.push_back({ToJson(ArgumentsOf(update))});
  waiting_.Add(steps_.back().text);
  SendNext();
}

void ServerCloudDatabase::WhenStored(const std::string& playerId, std::function<void()> action) {
  if (overtaken_.contains(playerId)) return;
  const auto isUpdate = [&](const Step& step) { return !step.onRead && step.Player() == playerId; };
  const auto last = std::find_if(steps_.rbegin(), steps_.rend(), isUpdate);
  if (last == steps_.rend()) action();
  else last->onStored.push_back(std::move(action));
}

void ServerCloudDatabase::Read(const std::string& playerId, OnRead onRead) {
  steps_.push_back({playerId, std::move(onRead)});
  SendNext();
}

// While the game hasn't signed in yet, everything would be refused.
void ServerCloudDatabase::SendNext() {
  if (steps_.empty() || std::exchange(isSending_, true)) return;
  const auto network = NetworkManager::Instance();
  if (network && network->Token.empty()) TryLater(SecondsBetweenLooks);
  else Send(steps_.front());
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
  const HttpReply& reply = request.Reply();
  const bool isAnswered = request.State() == HttpState::Finished && IsFromServer(reply, !steps_.front().onRead);
  const bool isDone = isAnswered && reply.IsSuccess();
  const std::string error = isDone ? "" : Format("status {0} {1}", reply.Status, request.ErrorText());
  if (!isDone && !(isAnswered && IsRefused(reply.Status))) return GiveUpReading(error), TryLater(SecondsBetweenTries);
  if (reply.Status == CloudUpdateRequest::Overtaken) return GiveWay(steps_.front().Player());
  const Step step = std::move(steps_.front());
  if (!isDone && !step.onRead) LogError("The cloud refuses what the player changed", error);
  if (isDone && step.onRead) known_.try_emplace(step.text, *reply.Header(CloudUpdateRequest::LastUpdate));
  ForgetFirst();
  if (step.onRead) Safely("a player's record", [&] { step.onRead(reply.Body, error); });
  if (isDone)
    for (const auto& action : step.onStored) Safely("what waited for the cloud", action);
  SendNext();
}

void ServerCloudDatabase::TryLater(float seconds) {
  const auto game = GameManager::Instance();
  isSending_ = bool(game);
  if (game) game->Delay(seconds, Weakly(this, [this] { isSending_ = false, SendNext(); }));
}

// What an earlier run has left is too old, and no loss to this one if it hasn't read the record yet.
void ServerCloudDatabase::GiveWay(const std::string& playerId) {
  LogWarning("Another game has gone on for " + playerId);
  std::erase_if(steps_, [&](const Step& step) { return !step.onRead && step.Player() == playerId; });
  ForgetSent();
  if (known_.contains(playerId) && overtaken_.insert(playerId).second && OnOvertaken) OnOvertaken();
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
  ForgetSent();
}

void ServerCloudDatabase::ForgetSent() {
  const bool hasUpdates = std::ranges::any_of(steps_, [](const Step& step) { return !step.onRead; });
  if (!hasUpdates) waiting_.Clear();
}
