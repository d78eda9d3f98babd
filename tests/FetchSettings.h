#pragma once
#include <gtest/gtest.h>

#include "shell/FirebaseRemoteConfigService.h"
#include "shell/ServiceManager.h"
#include "tests/RunUntil.h"

// Those that the game fetches from afar at its start.
inline void FetchSettings(Engine& engine) {
  bool areHere = false;
  Service<FirebaseRemoteConfigService>()->Init([&](auto) { areHere = true; });
  ASSERT_TRUE(RunUntil(engine, [&] { return areHere; }));
}
