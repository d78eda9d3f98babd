#include "LanguageImporter.h"

std::string_view LanguageSuffix(SystemLanguage language) {
  switch (language) {
    case SystemLanguage::ChineseTraditional: return "zh-TW";
    case SystemLanguage::ChineseSimplified: return "CN";
    case SystemLanguage::Portuguese: return "BRPT";
    default: return "en";
  }
}
