#pragma once
#include <memory>
#include <string>
#include <vector>

namespace Tovani::KIV::DB { class Product; }

// What challenges judge: all that she wears, her pose and her expression twice. The default clothes count only when asked for.
std::vector<std::shared_ptr<Tovani::KIV::DB::Product>> WornLook(bool includedDefault);

// As careers, requests and battles judge it: the default clothes count once the player knows what they are.
std::vector<std::shared_ptr<Tovani::KIV::DB::Product>> JudgedLook();

// She comes in it the next time that she is dressed for that challenge ("career_12"). What she wears counts as used, and is no
// longer rented.
void KeepSubmittedLook(const std::string& challenge, const std::vector<int>& worn);
