#pragma once
#include "Catalogue.h"
#include "Findings.h"

// What the game takes for granted of its data, one function for each family of rules.
void CheckReferences(const Catalogue& catalogue, Findings& findings);  // ids that rows mention
void CheckTexts(const Catalogue& catalogue, Findings& findings);       // every text in every language

// All of them.
std::vector<std::string> CheckCatalogue(const std::filesystem::path& content, const std::filesystem::path& databases);
