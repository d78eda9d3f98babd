#pragma once

// The languages that the game knows, as the device names them.
enum class SystemLanguage { Unknown, English, Portuguese, ChineseTraditional, ChineseSimplified };

SystemLanguage DeviceLanguage();  // as the player has set the device
