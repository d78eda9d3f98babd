#include "inbox/InBoxText.h"

#include "data/LocalizationService.h"
#include "shell/ServiceManager.h"

std::string InBoxText(const std::string& sent) {
  constexpr std::string_view mark = "tag:";
  const auto texts = Service<LocalizationService>().Get();
  return texts && sent.starts_with(mark) ? texts->GetGlobalNamingByTag(sent.substr(mark.size())) : sent;
}
