#pragma once
#include <string>
#include <string_view>

// Passwords are kept as salted hashes that take a tenth of a second each, so that a stolen database can't be tried out.
std::string HashPassword(std::string_view password);
bool IsPassword(std::string_view password, std::string_view hash);
