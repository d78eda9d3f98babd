#include "engine/files/DeviceLocale.h"

#include <langinfo.h>
#include <locale.h>

#include <cstdlib>

namespace {

// "zh_TW.UTF-8", from the first of the variables that is set.
std::string LocaleFor(const char* category) {
  for (const char* name : {"LC_ALL", category, "LANG"})
    if (const char* value = std::getenv(name); value && *value) return value;
  return {};
}

std::string CountryName(const std::string& locale) {
  const locale_t known = newlocale(LC_ADDRESS_MASK, locale.c_str(), nullptr);
  if (!known) return {};
  std::string name = nl_langinfo_l(_NL_ADDRESS_COUNTRY_NAME, known);
  freelocale(known);
  return name;
}

}  // namespace

SystemLanguage DeviceLanguage() {
  const std::string locale = LocaleFor("LC_MESSAGES");
  for (const char* place : {"zh_TW", "zh_HK", "zh_MO", "zh_Hant"})
    if (locale.starts_with(place)) return SystemLanguage::ChineseTraditional;
  if (locale.starts_with("zh")) return SystemLanguage::ChineseSimplified;
  if (locale.starts_with("pt")) return SystemLanguage::Portuguese;
  return locale.starts_with("en") ? SystemLanguage::English : SystemLanguage::Unknown;
}

std::string DeviceRegion() {
  const std::string locale = LocaleFor("LC_ADDRESS");
  const std::size_t mark = locale.find('_');
  if (mark == std::string::npos) return {};
  const std::string name = CountryName(locale);
  return name.empty() ? locale.substr(mark + 1, locale.find_first_of(".@", mark) - mark - 1) : name;
}
