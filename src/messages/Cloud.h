#pragma once
#include <string>

#include "base/Fields.h"

// The players' records in the cloud.

struct CloudUpdateRequest {
  static constexpr std::string_view Action = "actionUpdateCloud", None = "none";
  static constexpr bool IsPosted = true;
  std::string player_id;
  std::string changes;  // a JSON object: values by path, null to remove one, "" for the player's whole node; or a list of such
  std::string sender;   // a run of the game
  int number = 0;       // counts its updates: whatever the network repeats or delays, none is taken twice or after a later one
  std::string after = std::string(None);  // the last update that was in the record when this run read it
  struct Fields : FieldList<&CloudUpdateRequest::player_id, &CloudUpdateRequest::changes, &CloudUpdateRequest::sender,
                            &CloudUpdateRequest::number, &CloudUpdateRequest::after> {};

  static constexpr std::string_view LastUpdate = "Last-Update";  // the header that comes with a record, for "after"
  static constexpr int Overtaken = 409;  // another game has gone on since: what this one knows is too old to build on
};
struct CloudUpdateReply {
  std::string success = "1";
  struct Fields : FieldList<&CloudUpdateReply::success> {};
};

// Answered with the node itself, or null.
struct CloudReadRequest {
  static constexpr std::string_view Action = "actionReadCloud";
  std::string player_id;
  struct Fields : FieldList<&CloudReadRequest::player_id> {};
};
