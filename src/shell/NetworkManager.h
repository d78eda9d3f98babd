#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "engine/http/HttpClient.h"
#include "messages/Arguments.h"
#include "shell/NetworkHandler.h"
#include "shell/SceneManager.h"

enum class NetworkStatus { SUCCESS, FAIL, UNKNOWN };

// Makes every call to the game's server. A call that the server doesn't answer is not called back: NetworkHandler sees to
// it, and whoever can't wait has a time-out of his own. FAIL means an answer that is of no use.
class NetworkManager : public SceneManager<NetworkManager> {
 public:
  using Answer = std::function<void(NetworkStatus status, const std::string& text)>;

  ::NetworkHandler NetworkHandler;
  std::string Token;  // shown with every call; empty until GetToken() has brought one

  // Runs an action of the server. A second call of the same action and key takes the place of the first while that one
  // is under way, and both callers get its answer.
  void GetResponse(const std::string& function, const std::string& key, const Arguments& additionArgs, Answer callBack, bool isPosted = false);
  // The same with a record of messages/. One that is too large for a header says IsPosted.
  template <class Message> requires requires { Message::Action; }
  void GetResponse(const Message& message, const std::string& key, Answer callBack) {
    GetResponse(std::string(Message::Action), key, ArgumentsOf(message), std::move(callBack), requires { Message::IsPosted; });
  }
  void PostRequest(const std::string& tag, const std::string& url, std::string json, Answer callBack);
  void UploadCSFiles(const std::string& fileName, const std::string& base64String, const std::string& support_type,
                     Answer callBack);

  void GetToken(Answer callBack);
  // Here a failure is always told, once.
  void AskFromTime(std::function<void(NetworkStatus, DateTime)> callBack);
  void CheckNetworkConnectionByGetTime(std::function<void(bool)> callBack);

  void OnCreated() override { BecomeInstance(); }

 private:
  using Request = std::shared_ptr<HttpRequest>;
  using Callers = std::shared_ptr<std::vector<Answer>>;
  struct Call {
    Request request;
    Callers callers;
  };

  void AddDefaultArgs(HttpRequest& request) const;
  Callers TakeOver(const std::string& requestKey);
  void TakeToken(const std::string& reply, const Answer& callBack);

  HttpClient client_;
  std::map<std::string, Call> currentRequest_;
  std::map<std::string, Request> currentURequest_;
};
