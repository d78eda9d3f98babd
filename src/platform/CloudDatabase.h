#pragma once
#include <functional>
#include <string>

// Where the records of all players live: a tree of texts, numbers and flags, with one node for each player.
class CloudDatabase {
 public:
  virtual ~CloudDatabase() = default;

  // Changes is a JSON object: a value for each path below the player's node, null to remove what is there, and an empty path for
  // the whole node. A list holds several, one to follow the other. All of it happens or nothing, after every earlier update, and
  // even if the game ends as soon as this returns.
  virtual void Update(const std::string& playerId, const std::string& changes) = 0;

  // Runs the action once all earlier updates of this player are there. When they are refused it never runs; nor does it after the
  // end of the game.
  virtual void WhenStored(const std::string& playerId, std::function<void()> action) = 0;

  // The player's node as JSON, "null" when there is none, with every earlier update in it. An error has a text instead.
  using OnRead = std::function<void(const std::string& json, const std::string& error)>;
  virtual void Read(const std::string& playerId, OnRead onRead) = 0;
};
