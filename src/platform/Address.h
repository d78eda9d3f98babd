#pragma once
#include <string>

// Opens a web page, or a new mail for "mailto:", in the program that the player uses for it. False for every other kind of
// address: those could start programs.
bool OpenAddress(const std::string& address);
