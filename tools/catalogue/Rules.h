#pragma once
#include "Catalogue.h"
#include "Findings.h"

constexpr int CareersBeforeContests = 5;  // as HUDView counts them

// What the game takes for granted of its data, one function for each family of rules.
void CheckReferences(const Catalogue& catalogue, Findings& findings);   // ids that rows mention
void CheckTexts(const Catalogue& catalogue, Findings& findings);        // every text in every language
void CheckTextRoom(const Catalogue& catalogue, Findings& findings);     // those that the screens would cut off
void CheckNames(const Catalogue& catalogue, Findings& findings);        // what code asks for by name
void CheckSettings(const Catalogue& catalogue, Findings& findings);     // values that the game couldn't do with
void CheckProducts(const Catalogue& catalogue, Findings& findings);     // ids, prices, tabs, brands
void CheckAppearances(const Catalogue& catalogue, Findings& findings);  // what products look like
void CheckChallenges(const Catalogue& catalogue, Findings& findings);   // levels, careers, contests, requests, battles
void CheckOffers(const Catalogue& catalogue, Findings& findings);       // what is for sale, and what it's called
void CheckBundles(const Catalogue& catalogue, Findings& findings);      // one way to each piece, and no bundle too dear
void CheckEvents(const Catalogue& catalogue, Findings& findings);       // wheels, ladders, stashes, the fund
void CheckCollecting(const Catalogue& catalogue, Findings& findings);   // collections, the sample book, gifts for coming back
void CheckPlaying(const Catalogue& catalogue, Findings& findings);      // every challenge can be met and paid for

// All of them.
std::vector<std::string> CheckCatalogue(const std::filesystem::path& content, const std::filesystem::path& databases);
