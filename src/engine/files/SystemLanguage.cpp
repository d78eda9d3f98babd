#include "engine/files/SystemLanguage.h"

#include <cstdlib>
#include <string_view>

namespace {

// "zh_TW.UTF-8", from the first of the variables that is set.
std::string_view Locale() {
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
    if (const char* value = std::getenv(name); value && *value) return value;
  return {};
}

}  // namespace

SystemLanguage DeviceLanguage() {
  const std::string_view locale = Locale();
  for (const char* place : {"zh_TW", "zh_HK", "zh_MO", "zh_Hant"})
    if (locale.starts_with(place)) return SystemLanguage::ChineseTraditional;
  if (locale.starts_with("zh")) return SystemLanguage::ChineseSimplified;
  if (locale.starts_with("pt")) return SystemLanguage::Portuguese;
  return locale.starts_with("en") ? SystemLanguage::English : SystemLanguage::Unknown;
}
