#pragma once
#include <filesystem>
#include <string>
#include <vector>

// Begins a screen: "events/InviteView" becomes its header, its source and its layout. Widgets are given as "SendBtn:Button".
// Throws when one of the three files is there already.
void WriteScreen(const std::filesystem::path& project, const std::filesystem::path& screen, const std::vector<std::string>& widgets);

// Writes for each table that code asks by name a class with the names that it holds now.
void WriteTags(const std::filesystem::path& databases, const std::filesystem::path& folder);
