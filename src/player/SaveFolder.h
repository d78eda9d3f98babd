#pragma once
#include <string>

// Keeps the save folder for this program until it ends. False while another one plays from it.
bool ClaimSaveFolder();

bool HasRoom();  // for what a start may have to store there

// Why something failed, as the player reads it. When the disk is full, that is the reason, for the server on the same machine, too.
struct Reason {
  std::string Title, Body;
};
Reason OrNoRoom(Reason reason);
