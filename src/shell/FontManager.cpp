#include "shell/FontManager.h"

#include <algorithm>

#include "base/Contains.h"
#include "engine/ui/Text.h"
#include "engine/ui/Theme.h"

void FontManager::SetLanguage(SystemLanguage language) {
  if (InfoList.empty()) return;
  SelectedLanguage = language;
  const auto serves = [&](const FontInfo& info) {
    return Contains(info.SupportLanguageList, language);
  };
  const auto found = std::ranges::find_if(InfoList, serves);
  selectedFont_ = (found == InfoList.end() ? InfoList.front() : *found).FontSet;
}

void FontManager::SetFont(const Object& view) const {
  const FontSet& fonts = Theme::Instance().Fonts(selectedFont_);
  for (const auto& text : view.GetAllInChildren<Text>()) {
    const std::string name = text->Style.font ? text->Style.font->Name() : "";
    const auto has = [&](std::string_view part) { return name.find(part) != std::string::npos; };
    text->Style.font = has("title") ? fonts.Title : has("bold") ? fonts.Bold : fonts.Default;
  }
}
