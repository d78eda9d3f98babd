#include "server/GameServer.h"

#include <algorithm>

#include "base/Format.h"
#include "server/Files.h"
#include "server/KeptTables.h"
#include "server/Polls.h"
#include "server/Tables.h"
#include "server/actions/Actions.h"
#include "server/contests/Guests.h"

namespace {

ServerSettings Prepared(ServerSettings settings) {
  if (settings.Content.empty()) settings.Content = settings.Folder / "content";
  if (settings.Cloud.empty()) settings.Cloud = settings.Folder / "cloud";
  std::filesystem::create_directories(settings.Folder);
  KeepSound(settings.Database());
  return settings;
}

// Players send in their pictures; the faces of those who play on the server come with the game.
Answer SendPlayerFile(const Call& call, const World& world, std::string_view name) {
  const std::string_view inFolder = name.substr(std::min(name.find('/') + 1, name.size()));
  if (const auto guest = FindGuest(inFolder.substr(0, inFolder.find('/'))))
    return SendFile(call, world.Settings.Content, Format("Images/Guests/{0}.jpg", guest->Number));
  return SendFile(call, world.Settings.Folder / "players", name);
}

// One that is open in the player's browser could ask as well. The browser says whose it is, or by which name it has found this machine.
bool IsFromPage(const Call& call) {
  const std::string host = call.Header("Host"), name = host.substr(0, host.find(':'));
  return !call.Header("Origin").empty() || (name != "127.0.0.1" && name != "localhost");
}

}  // namespace

World::World(ServerSettings settings)
    : Settings(std::move(settings)), Memory(Settings.Database().string()), Templates(NewestCatalogue(Settings.Content)),
      Jury(NewestCatalogue(Settings.Content)) {
  CreateTables(Memory);
}

GameServer::GameServer(ServerSettings settings)
    : world_(Prepared(std::move(settings))),
      listener_(world_.Settings.Port, [this](const Call& call) { return Reply(call); }) {}

std::string GameServer::Url() const { return "http://127.0.0.1:" + std::to_string(listener_.Port()) + "/"; }

Answer GameServer::Reply(const Call& call) {
  if (IsFromPage(call)) return ErrorAnswer(403, "only the game may ask");
  const std::string_view path = call.Path;
  const auto below = [&](std::string_view place) { return path.starts_with(place) ? path.substr(place.size()) : std::string_view(); };
  if (const auto action = below("/game/"); !action.empty()) return RunAction(action, call, world_);
  if (const auto poll = below("/polls/2.2/poll/"); !poll.empty()) return AnswerPoll(poll, call, world_);
  if (const auto name = below("/kiv/source/Contest/entries/"); !name.empty())
    return SendFile(call, world_.Settings.Folder / "entries", name);
  if (const auto name = below("/kiv/source/"); !name.empty()) return SendFile(call, world_.Settings.Content, name);
  if (const auto name = below("/cloud/"); !name.empty()) return SendFile(call, world_.Settings.Cloud, name);
  if (const auto name = below("/kiv/"); !name.empty()) return SendPlayerFile(call, world_, name);
  return ErrorAnswer(404, "nothing is here");
}
