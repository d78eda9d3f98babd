#pragma once
#include <string>

#include "engine/files/DeviceLocale.h"

namespace Tovani::KIV::Localization {

// A language that the game can be played in.
struct LanguageInfo {
  ::SystemLanguage SystemLanguage = ::SystemLanguage::English;
  std::string Tag;          // in paths, in the settings and towards the server
  std::string DisplayName;  // as its speakers call it
};

}  // namespace Tovani::KIV::Localization
