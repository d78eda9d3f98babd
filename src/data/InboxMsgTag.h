#pragma once
#include <string_view>

// The letters whose texts are data, for AppDataService::GetInboxMsg. In the player's record they also mark what was sent once.
struct InboxMsgTag {
  static constexpr std::string_view InboxMsgWelcome = "InboxMsg_Welcome";
};
