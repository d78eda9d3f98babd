#pragma once
#include <filesystem>

// Makes sure that the server's database can be opened, before anything does: its owner alone may read it, and a damaged one is set
// aside, with all that can still be read of it in a new one. What it doesn't give any more comes from the copy that was made when it
// was last sound; so does all of one that is missing. Throws when the disk has no room for that, and leaves all as it is.
void KeepSound(const std::filesystem::path& database);
