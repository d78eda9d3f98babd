#include "server/GameServer.h"

#include "server/Files.h"
#include "server/Polls.h"
#include "server/Tables.h"
#include "server/actions/Actions.h"

namespace {

ServerSettings Prepared(ServerSettings settings) {
  if (settings.Content.empty()) settings.Content = settings.Folder / "content";
  if (settings.Cloud.empty()) settings.Cloud = settings.Folder / "cloud";
  std::filesystem::create_directories(settings.Folder);
  return settings;
}

}  // namespace

World::World(ServerSettings settings)
    : Settings(std::move(settings)), Memory((Settings.Folder / "server.db").string()), Templates(NewestCatalogue(Settings.Content)) {
  CreateTables(Memory);
}

GameServer::GameServer(ServerSettings settings)
    : world_(Prepared(std::move(settings))),
      listener_(settings.Port, [this](const Call& call) { return Reply(call); }) {}

std::string GameServer::Url() const { return "http://127.0.0.1:" + std::to_string(listener_.Port()) + "/"; }

Answer GameServer::Reply(const Call& call) {
  const std::string_view path = call.Path;
  const auto below = [&](std::string_view place) { return path.starts_with(place) ? path.substr(place.size()) : std::string_view(); };
  if (const auto action = below("/game/"); !action.empty()) return RunAction(action, call, world_);
  if (const auto poll = below("/polls/2.2/poll/"); !poll.empty()) return AnswerPoll(poll, call, world_);
  if (const auto name = below("/kiv/source/Contest/entries/"); !name.empty()) return SendFile(call, world_.Settings.Folder / "entries", name);
  if (const auto name = below("/kiv/source/"); !name.empty()) return SendFile(call, world_.Settings.Content, name);
  if (const auto name = below("/cloud/"); !name.empty()) return SendFile(call, world_.Settings.Cloud, name);
  if (const auto name = below("/kiv/"); !name.empty()) return SendFile(call, world_.Settings.Folder / "players", name);
  return ErrorAnswer(404, "nothing is here");
}
