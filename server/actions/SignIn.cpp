#include "messages/Profile.h"
#include "server/GameServer.h"
#include "server/Tokens.h"
#include "server/actions/Actions.h"

Answer SignIn(const Call& call, World& world) {
  const ServerSettings& account = world.Settings;
  const auto shown = call.As<SignInRequest>();
  const bool isRight = !account.Password.empty() && shown.username == account.UserName && shown.password == account.Password;
  return isRight ? JsonAnswer(SignInReply{IssueToken(world.Memory, account.UserName)}) : ErrorAnswer(401, "wrong name or password");
}
