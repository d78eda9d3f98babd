#include <algorithm>

#include "base/IsControl.h"
#include "messages/Profile.h"
#include "server/GameServer.h"
#include "server/Tables.h"
#include "server/Tokens.h"
#include "server/actions/Actions.h"

Answer UpdateUserName(const Call& call, World& world) {
  const auto request = call.As<UserNameRequest>();
  const std::string& name = request.user_name;
  const bool isName = !name.empty() && name.size() <= PlayerName::Longest && std::ranges::none_of(name, IsControl);
  if (request.user_device_id.empty() || !isName) return JsonAnswer(UserNameReply{});
  if (!MaySpeakFor(world.Memory, call.Header("Authorization"), request.user_device_id))
    return ErrorAnswer(403, "this is somebody else's name");
  PlayerName player;
  player.id = request.user_device_id, player.name = request.user_name;
  world.Memory.Insert(player, "or replace");
  return JsonAnswer(UserNameReply{.success = "1"});
}
