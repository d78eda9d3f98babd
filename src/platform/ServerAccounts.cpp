#include "platform/ServerAccounts.h"

#include "base/Json.h"
#include "base/Log.h"
#include "messages/Profile.h"

namespace {

constexpr const char* Key = "SignedInPlayer";
constexpr float SecondsForAnswer = 10;
constexpr int UnknownToken = 401;

Accounts::Answer AnswerFrom(const AccountReply& reply) {
  return {reply.error.empty() ? Accounts::End::Done : Accounts::End::Failed, reply.error, reply.providers};
}

auto Telling(Accounts::OnAnswer onAnswer) {
  return [onAnswer = std::move(onAnswer)](const AccountReply& reply) { onAnswer(AnswerFrom(reply)); };
}

// What went wrong on the way, or empty.
std::string Trouble(const HttpRequest& request) {
  if (request.State() != HttpState::Finished) return "The server can't be reached. " + request.ErrorText();
  return request.Reply().IsSuccess() ? "" : "The server answers with status " + std::to_string(request.Reply().Status) + ".";
}

}  // namespace

ServerAccounts::ServerAccounts(GameServerLogin server, KeyValueStore& memory) : server_(std::move(server)), memory_(memory) {
  PlayerAccount user;
  if (JsonText(memory_.Get(Key)).Root().Read(user)) user_ = std::make_shared<PlayerAccount>(user);
}

void ServerAccounts::SignInAnonymously(OnAnswer onAnswer) { Ask(AccountActions::EnterAsGuest, {}, TakeUser(std::move(onAnswer))); }
void ServerAccounts::Reload(OnAnswer onAnswer) { Ask(AccountActions::Reload, {}, TakeUser(std::move(onAnswer))); }
void ServerAccounts::Delete(OnAnswer onAnswer) { Ask(AccountActions::Delete, {}, TakeUser(std::move(onAnswer))); }
void ServerAccounts::SignIn(const AccountCredential& credential, OnAnswer onAnswer) {
  Present(AccountActions::SignIn, credential, std::move(onAnswer));
}
void ServerAccounts::Link(const AccountCredential& credential, OnAnswer onAnswer) {
  Present(AccountActions::Link, credential, std::move(onAnswer));
}

void ServerAccounts::FetchProviders(const std::string& email, OnAnswer onAnswer) {
  Ask(AccountActions::FindProviders, {email}, Telling(std::move(onAnswer)));
}
void ServerAccounts::SendPasswordReset(const std::string& email, OnAnswer onAnswer) {
  Ask(AccountActions::SendCode, {email}, Telling(std::move(onAnswer)));
}
void ServerAccounts::ResetPassword(const std::string& email, const std::string& code, const std::string& password, OnAnswer onAnswer) {
  Ask(AccountActions::ChangePassword, {email, password, code}, Telling(std::move(onAnswer)));
}

// The server learns of it when it can: a guest who comes next is a new one in any case.
void ServerAccounts::SignOut() {
  Ask(AccountActions::SignOut, {}, [](const AccountReply&) {});
  SetUser({});
}

// Nobody could tell the server whether another service's token is genuine.
void ServerAccounts::Present(std::string_view action, const AccountCredential& credential, OnAnswer onAnswer) {
  if (credential.ProviderId == "password") return Ask(action, {credential.Email, credential.Password}, TakeUser(std::move(onAnswer)));
  MainThread::Post([=] { onAnswer({End::Failed, "Accounts of " + credential.ProviderId + " are not available on this machine.", {}}); });
}

// The game's own sign-in comes first.
void ServerAccounts::Ask(std::string_view action, AccountRequest asked, OnReply onReply) {
  if (user_) asked.player = user_->UserId;
  if (!token_.empty()) return AskWithToken(action, asked, onReply);
  const auto answered = [=, this](const Request& request) {
    SignInReply signedIn;
    if (const std::string trouble = Trouble(*request); !trouble.empty()) return onReply({trouble});
    if (!JsonText(request->Reply().Body).Root().Read(signedIn)) return onReply({"The server's answer can't be read."});
    token_ = signedIn.token;
    AskWithToken(action, asked, onReply);
  };
  const Request request = client_.Make(HttpMethod::Post, server_.Url + std::string(SignInRequest::Action), Weakly(this, answered));
  request->Body = ToJson(SignInRequest{server_.UserName, server_.Password});
  request->Timeout = SecondsForAnswer;
  request->Send();
}

void ServerAccounts::AskWithToken(std::string_view action, const AccountRequest& asked, const OnReply& onReply) {
  const auto answered = [=, this](const Request& request) {
    AccountReply reply{.error = Trouble(*request)};
    if (request->Reply().Status == UnknownToken) token_.clear();
    if (reply.error.empty() && !JsonText(request->Reply().Body).Root().Read(reply)) reply.error = "The server's answer can't be read.";
    onReply(reply);
  };
  const Request request = client_.Make(HttpMethod::Post, server_.Url + std::string(action), Weakly(this, answered));
  request->AddHeader("Authorization", token_);
  request->Body = ToJson(asked);
  request->Timeout = SecondsForAnswer;
  request->Send();
}

ServerAccounts::OnReply ServerAccounts::TakeUser(OnAnswer onAnswer) {
  return [this, onAnswer = std::move(onAnswer)](const AccountReply& reply) {
    if (reply.error.empty()) SetUser(reply.user);
    onAnswer(AnswerFrom(reply));
  };
}

// Kept in a file, without anything that opens the account.
void ServerAccounts::SetUser(std::optional<PlayerAccount> user) {
  const bool isSame = user && user_ && user->UserId == user_->UserId;
  user_ = user ? std::make_shared<PlayerAccount>(std::move(*user)) : nullptr;
  memory_.Set(Key, user_ ? ToJson(*user_) : "");
  Safely("remembering who plays", [this] { memory_.Save(); });
  if (!isSame) StateChanged.Emit();
}
