#pragma once
#include "server/GameServer.h"
#include "tests/NewRegistry.h"

// This machine as play.sh leaves it: a folder for the player's files, and the game's server, which tells there where it is.
class LocalServer {
 public:
  LocalServer();

 private:
  NewRegistry registry_;
  GameServer server_;
};
