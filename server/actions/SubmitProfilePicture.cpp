#include <algorithm>
#include <cctype>

#include "base/Base64.h"
#include "base/io/WholeFile.h"
#include "messages/Profile.h"
#include "server/GameServer.h"
#include "server/Tokens.h"
#include "server/actions/Actions.h"

namespace {

constexpr std::size_t PrefixSize = 3;  // pictures lie in folders by the first characters of the player's id

bool IsPlayerId(const std::string& id) {
  return id.size() >= PrefixSize && std::all_of(id.begin(), id.end(), [](unsigned char c) { return std::isalnum(c) || c == '-' || c == '_'; });
}

std::string Decoded(std::string_view text) {
  const Bytes data = FromBase64(text).value_or(Bytes());
  return {data.begin(), data.end()};
}

}  // namespace

// The picture comes as Base64 of Base64.
Answer SubmitProfilePicture(const Call& call, World& world) {
  const auto request = call.As<ProfilePictureRequest>();
  const std::string& id = request.device_id;
  const std::string picture = Decoded(Decoded(request.image_data));
  if (!IsPlayerId(id) || !picture.starts_with("\xFF\xD8")) return JsonAnswer(ProfilePictureReply{});
  if (!MaySpeakFor(world.Memory, call.Header("Authorization"), id)) return ErrorAnswer(403, "this is somebody else's picture");

  const std::string place = id.substr(0, PrefixSize) + "/" + id + "/profile_picture/user_icon.jpg";
  WriteWholeFile(world.Settings.Folder / "players" / place, picture);
  return JsonAnswer(ProfilePictureReply{.success = "1", .data = "http://" + call.Header("Host") + "/kiv/" + place});
}
