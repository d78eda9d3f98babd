#pragma once
#include <string>
#include <string_view>

// What the text stands for; empty when it is no Base64.
std::string FromBase64(std::string_view text);
