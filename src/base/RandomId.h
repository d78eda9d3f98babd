#pragma once
#include <string>

std::string RandomId();  // 32 hexadecimal digits that nobody has drawn before
