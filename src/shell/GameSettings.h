#pragma once
#include "base/Fields.h"

// How a build runs the game. What shows something is seen in debug mode only.
struct GameSettings {
  bool DisableOnlineChallenge = false;  // the lobby has the career's stages, and no contests
  bool ShowDebugUI = true;              // the pace of the frames, and ids beside names
  bool DebugSQLite = false;             // without a log of the calls to the databases
  bool HookLogs = false;                // the makers hear of errors from the scene's first moment on, not only once the game begins
  bool EnableTransactionLogs = true;    // what came in and went out, for the support
  bool Activiate = true;                // the game starts by itself
  int NetworkTimeOut = 18;              // seconds
  struct Fields : FieldList<&GameSettings::DisableOnlineChallenge, &GameSettings::ShowDebugUI, &GameSettings::DebugSQLite,
                            &GameSettings::HookLogs, &GameSettings::EnableTransactionLogs, &GameSettings::Activiate,
                            &GameSettings::NetworkTimeOut> {};
};
