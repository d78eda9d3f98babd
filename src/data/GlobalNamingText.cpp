/*
 * Chooses the object that the texts are read from, and falls back to the tag itself while no
 * service is there.
 */
#include "data/GlobalNamingText.h"

#include "data/LocalizationService.h"
#include "shell/ServiceManager.h"

std::shared_ptr<const GlobalNamingText> GlobalNamingText::InUse() {
  static const GlobalNamingText tags;
  const auto service = Service<LocalizationService>().Get();
  // Shares ownership with the service but points at its member, so the service lives as long as
  // somebody holds the texts. Without a service it points at the static object and owns nothing.
  return {service, service ? &service->GlobalNamingText : &tags};
}

std::string GlobalNamingText::Read(std::string_view tag, std::string_view words) const {
  // A text that comes back equal to its tag counts as missing.
  const std::string text = Read(tag);
  return text == tag ? std::string(words) : text;
}

std::string GlobalNamingText::Read(std::string_view tag) const {
  return localizationService_ ? localizationService_->GetGlobalNamingByTag(tag) : std::string(tag);
}
