#pragma once
#include <filesystem>
#include <string_view>

// The game's own data: a folder named "content" beside the program, or beside one of the folders that the program lies in.
std::filesystem::path ContentFile(std::string_view name);

// A font by the name of its file: one that came with the game, else one that is installed. Throws when there is none.
std::filesystem::path FontFile(std::string_view name);
