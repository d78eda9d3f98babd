#pragma once
#include <string>
#include <vector>

#include "engine/files/DeviceLocale.h"
#include "shell/SceneManager.h"

// Gives every text of a screen the fonts that the chosen language is written in.
class FontManager : public SceneManager<FontManager> {
 public:
  // Which of the theme's font sets serves which languages.
  struct FontInfo {
    std::string FontSet;
    std::vector<SystemLanguage> SupportLanguageList;
  };

  std::vector<FontInfo> InfoList{{"latin", {SystemLanguage::English, SystemLanguage::Portuguese}},
                                 {"chinese", {SystemLanguage::ChineseTraditional, SystemLanguage::ChineseSimplified}}};
  SystemLanguage SelectedLanguage = SystemLanguage::English;

  void SetLanguage(SystemLanguage language);
  void SetFont(const Object& view) const;  // inactive texts too

  void OnCreated() override { BecomeInstance(); }

 private:
  std::string selectedFont_ = "latin";
};
