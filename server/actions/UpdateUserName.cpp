#include "server/GameServer.h"
#include "server/actions/Actions.h"

Answer UpdateUserName(const Call& call, World& world) {
  const std::string id = call.Header("user_device_id"), name = call.Header("user_name");
  if (id.empty() || name.empty()) return JsonAnswer({{"success", "0"}});
  world.Memory.Run("insert into players (id, name) values (?, ?) on conflict (id) do update set name = excluded.name", {id, name});
  return JsonAnswer({{"success", "1"}});
}
