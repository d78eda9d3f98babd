#pragma once
#include <map>
#include <string>
#include <string_view>

namespace Tovani::IO {

// The settings that stand on the pages of a damaged database file. A page that is a leaf of a table holds whole rows, so
// neither the header nor any other page is needed to read them. Settings that were deleted long ago may come back.
std::map<std::string, std::string> RowsOnPages(std::string_view file);

}  // namespace Tovani::IO
