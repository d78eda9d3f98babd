#include <algorithm>
#include <cctype>

#include "base/io/WholeFile.h"
#include "messages/PhotoText.h"
#include "messages/Profile.h"
#include "server/GameServer.h"
#include "server/Tokens.h"
#include "server/actions/Actions.h"

namespace {

constexpr std::size_t PrefixSize = 3;  // pictures lie in folders by the first characters of the player's id

bool IsPlayerId(const std::string& id) {
  const auto isAllowed = [](unsigned char c) { return std::isalnum(c) || c == '-' || c == '_'; };
  return id.size() >= PrefixSize && std::ranges::all_of(id, isAllowed);
}

}  // namespace

Answer SubmitProfilePicture(const Call& call, World& world) {
  const auto request = call.As<ProfilePictureRequest>();
  const std::string& id = request.device_id;
  const std::string picture = FromPhotoText(request.image_data);
  if (!IsPlayerId(id) || picture.empty()) return JsonAnswer(ProfilePictureReply{});
  if (!MaySpeakFor(world.Memory, call.Header("Authorization"), id)) return ErrorAnswer(403, "this is somebody else's picture");

  const std::string place = id.substr(0, PrefixSize) + "/" + id + "/profile_picture/user_icon.jpg";
  WriteWholeFile(world.Settings.Folder / "players" / place, picture);
  return JsonAnswer(ProfilePictureReply{.success = "1", .data = "http://" + call.Header("Host") + "/kiv/" + place});
}
