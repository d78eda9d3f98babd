#pragma once

// Where the game's clock may take the time from, and where it has taken it from.
enum class PrimaryTimeProvider { LOCAL_TIME_ONLY, NETWORK_ONLY, NETWORK_OR_LOCAL };
enum class TimeProvider { LOCAL, NETWORK, NONE };
