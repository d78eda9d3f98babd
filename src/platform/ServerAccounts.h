#pragma once
#include "engine/files/KeyValueStore.h"
#include "engine/http/HttpClient.h"
#include "platform/Accounts.h"
#include "platform/PlatformSettings.h"

// Accounts on the game's own server, which knows guests and passwords but no other services.
class ServerAccounts : public Accounts, public Mortal {
 public:
  explicit ServerAccounts(GameServerLogin server, KeyValueStore& memory = KeyValueStore::Instance());

  std::shared_ptr<const PlayerAccount> CurrentUser() const override { return user_; }
  void SignInAnonymously(OnAnswer onAnswer) override;
  void SignIn(const AccountCredential& credential, OnAnswer onAnswer) override;
  void Link(const AccountCredential& credential, OnAnswer onAnswer) override;
  void FetchProviders(const std::string& email, OnAnswer onAnswer) override;
  void SendPasswordReset(const std::string& email, OnAnswer onAnswer) override;
  void ResetPassword(const std::string& email, const std::string& code, const std::string& password, OnAnswer onAnswer) override;
  void Reload(OnAnswer onAnswer) override;
  void Delete(OnAnswer onAnswer) override;
  void SignOut() override;

 private:
  using Request = std::shared_ptr<HttpRequest>;
  using OnReply = std::function<void(const AccountReply&)>;

  void Present(std::string_view action, const AccountCredential& credential, OnAnswer onAnswer);
  void Ask(std::string_view action, AccountRequest asked, OnReply onReply);
  void AskWithToken(std::string_view action, const AccountRequest& asked, const OnReply& onReply);
  OnReply TakeUser(OnAnswer onAnswer);
  void SetUser(std::optional<PlayerAccount> user);

  const GameServerLogin server_;
  KeyValueStore& memory_;
  HttpClient client_;
  std::string token_;
  std::shared_ptr<const PlayerAccount> user_;
};
