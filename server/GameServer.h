#pragma once
#include <filesystem>
#include <string>

#include "data/sqlite/SQLiteConnection.h"
#include "server/Listener.h"
#include "server/Passwords.h"
#include "server/contests/ContestTemplates.h"
#include "server/contests/Jury.h"

struct ServerSettings {
  int Port = 0;  // 0: any free one
  std::filesystem::path Folder;  // what the server keeps: its database and the players' pictures
  std::filesystem::path Content;  // the game's downloadable files; a version is a folder. If none is named: Folder/content
  std::filesystem::path Cloud;    // files of the cloud storage. If none is named: Folder/cloud
  std::string UserName, Password;  // what a game signs in with; without them none can
  std::optional<int> ContestMinutes;  // after its first look a contest is over; otherwise its own time counts
  int Rank = 0;                       // of each player in each contest; 0: drawn by lot

  std::filesystem::path Database() const { return Folder / "server.db"; }
};

// What actions work with.
struct World {
  explicit World(ServerSettings settings);
  const ServerSettings Settings;
  SQLite::SQLiteConnection Memory;  // its tables stand in Tables.h
  const ContestTemplates Templates;
  PasswordTries Tries;
  const ::Jury Jury;
};

// The game server and the content server for one machine, from construction to destruction. Under its address are:
//   game/ACTION        the actions (Actions.cpp lists them)
//   kiv/source/NAME    content files
//   kiv/source/Contest/entries/12.jpg    the look with which a player has entered a contest
//   kiv/abc/abcdef/profile_picture/user_icon.jpg    the picture of player abcdef
//   cloud/NAME         files of the cloud storage
//   polls/2.2/poll/    questions to the players (Polls.h)
class GameServer {
 public:
  explicit GameServer(ServerSettings settings);

  std::string Url() const;  // "http://127.0.0.1:4711/"
  ::Faults& Faults() { return listener_.Faults(); }

 private:
  Answer Reply(const Call& call);

  World world_;
  Listener listener_;  // last, so that no call comes before the rest stands
};
