#pragma once
#include <string>
#include <vector>

// What she last wore for a challenge ("career_12") or as herself, by the ids of the products. She comes in it the next time.
namespace KeptOutfit {
std::vector<int> Of(const std::string& challenge);
void Keep(const std::string& challenge, const std::vector<int>& worn);
void Forget(const std::string& challenge);
}
