#include "shell/AppsFlyerService.h"

#include "base/Format.h"
#include "platform/Platform.h"

namespace {

// Up to five decimals, without idle zeros.
std::string Revenue(double value) {
  const std::string text = WithDecimals(value, 5);
  const std::size_t last = text.find_last_not_of('0');
  return text.substr(0, text[last] == '.' ? last : last + 1);
}

}  // namespace

void AppsFlyerService::Init(const std::string& developerKey, const std::string& appleAppId) {
  Platform::Instance().Attribution->Start(developerKey, appleAppId);
}

void AppsFlyerService::LogEvent(const std::string& name, const EventParameters& parameters) {
  Platform::Instance().Attribution->LogEvent(name, parameters);
}

void AppsFlyerService::LogTransaction(const std::string& currency, double revenue, const std::string& itemId) {
  LogEvent("af_purchase",
           {{"af_currency", currency}, {"af_revenue", Revenue(revenue)}, {"af_quantity", "1"}, {"af_content_id", itemId}});
}
