#pragma once
#include "platform/Secrets.h"
#include "platform/TimedNotifications.h"

// Shows a notification on the desktop that the game runs on. Throws when there is none.
TimedNotifications::Dismiss ShowOnDesktop(const TimedNotifications::Notice& notice);

Secrets::Place KeepOnDesktop();  // in the keyring that belongs to the player's login

bool HasMailProgram();
