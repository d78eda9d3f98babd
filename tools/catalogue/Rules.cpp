#include "Rules.h"

std::vector<std::string> CheckCatalogue(const std::filesystem::path& content, const std::filesystem::path& databases) {
  const Catalogue catalogue(content / "tables", databases);
  Findings findings;
  CheckReferences(catalogue, findings);
  CheckTexts(catalogue, findings);
  return findings.Lines();
}
