#pragma once
#include <filesystem>

// Makes sure that the server's database can be opened, before anything does: its owner alone may read it, and a damaged one is set
// aside, with all that can still be read of it in a new one. Of one that gives nothing any more, such as an empty file, the copy
// takes the place that was made when it was last sound.
void KeepSound(const std::filesystem::path& database);
