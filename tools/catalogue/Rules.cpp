#include "Rules.h"

std::vector<std::string> CheckCatalogue(const std::filesystem::path& content, const std::filesystem::path& databases) {
  const Catalogue catalogue(content, databases);
  Findings findings;
  CheckReferences(catalogue, findings);
  CheckTexts(catalogue, findings);
  CheckNames(catalogue, findings);
  CheckSettings(catalogue, findings);
  CheckProducts(catalogue, findings);
  CheckAppearances(catalogue, findings);
  CheckChallenges(catalogue, findings);
  CheckOffers(catalogue, findings);
  CheckPlaying(catalogue, findings);
  return findings.Lines();
}
