#include "server/GameServer.h"
#include "server/Tokens.h"
#include "server/actions/Actions.h"

Answer SignIn(const Call& call, World& world) {
  const ServerSettings& account = world.Settings;
  const bool isRight = !account.Password.empty() && call.Header("username") == account.UserName && call.Header("password") == account.Password;
  return isRight ? JsonAnswer({{"token", IssueToken(world.Memory)}}) : ErrorAnswer(401, "wrong name or password");
}
