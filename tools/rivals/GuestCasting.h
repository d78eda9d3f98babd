#pragma once
#include <string>

#include "tools/catalogue/Catalogue.h"

// Dresses the server's own players for the contests that have fewer than ten looks, about as well as those that are there. Gives the
// rows that the table of looks lacks.
std::string MissingLooks(const Catalogue& catalogue, const std::filesystem::path& databases);
