#pragma once
#include <functional>
#include <string>

#include "platform/Accounts.h"
#include "shell/NetworkManager.h"

// How asking another service for a player's identity ends: once, on the main thread. A failure has a message, a success has
// a credential, save where Apple only says that the player is still authorized.
using OnCredential = std::function<void(NetworkStatus status, const std::optional<AccountCredential>& credential, const std::string& message)>;
