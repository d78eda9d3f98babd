#include "Rules.h"

std::vector<std::string> CheckCatalogue(const std::filesystem::path& content, const std::filesystem::path& databases) {
  const Catalogue catalogue(content, databases);
  Findings findings;
  for (const auto check : {CheckReferences, CheckTexts, CheckTextRoom, CheckNames, CheckSettings, CheckProducts, CheckAppearances,
                           CheckChallenges, CheckOffers, CheckBundles, CheckEvents, CheckCollecting, CheckPlaying}) {
    try {
      check(catalogue, findings);
    } catch (const std::exception& error) {  // a cell that can't be read
      findings.Add("Tables", "spoilt", "{0}", error.what());
    }
  }
  return findings.Lines();
}
