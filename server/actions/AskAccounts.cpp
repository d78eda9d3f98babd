#include "server/GameServer.h"
#include "server/PlayerAccounts.h"
#include "server/Tokens.h"
#include "server/actions/Actions.h"

namespace {

// Does something with the accounts, and says who is signed in afterwards or why it was refused.
template <class Act>
Answer Ask(const Call& call, World& world, Act act) {
  PlayerAccounts accounts(world.Memory, world.Tries, AccountOf(world.Memory, call.Header("Authorization")));
  AccountReply reply;
  try {
    act(accounts, call.As<AccountRequest>(), reply);
    reply.user = accounts.Current();
  } catch (const PlayerAccounts::Refused& refused) {
    reply.error = refused.what();
  }
  return JsonAnswer(reply);
}

}  // namespace

Answer EnterAsGuest(const Call& call, World& world) {
  return Ask(call, world, [](PlayerAccounts& accounts, const auto& asked, auto&) { accounts.EnterAsGuest(asked.player); });
}
Answer SignInPlayer(const Call& call, World& world) {
  return Ask(call, world, [](PlayerAccounts& accounts, const auto& asked, auto&) { accounts.SignIn(asked.email, asked.password); });
}
Answer LinkEmail(const Call& call, World& world) {
  return Ask(call, world, [](PlayerAccounts& accounts, const auto& asked, auto&) {
    accounts.Link(asked.player, asked.email, asked.password);
  });
}
Answer SendCode(const Call& call, World& world) {
  return Ask(call, world, [&](PlayerAccounts& accounts, const auto& asked, auto&) {
    accounts.SendCode(asked.email, world.Settings.Folder / "letters");
  });
}
Answer ChangePassword(const Call& call, World& world) {
  return Ask(call, world, [](PlayerAccounts& accounts, const auto& asked, auto&) {
    accounts.ChangePassword(asked.email, asked.code, asked.password);
  });
}
Answer FindProviders(const Call& call, World& world) {
  return Ask(call, world, [](PlayerAccounts& accounts, const auto& asked, auto& reply) {
    reply.providers = accounts.ProvidersOf(asked.email);
  });
}
Answer ReloadPlayer(const Call& call, World& world) {
  return Ask(call, world, [](auto&, const auto&, auto&) {});
}
Answer SignOutPlayer(const Call& call, World& world) {
  return Ask(call, world, [](PlayerAccounts& accounts, const auto&, auto&) { accounts.SignOut(); });
}
Answer DeletePlayer(const Call& call, World& world) {
  return Ask(call, world, [](PlayerAccounts& accounts, const auto& asked, auto&) { accounts.Delete(asked.player); });
}
