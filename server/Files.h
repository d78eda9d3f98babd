#pragma once
#include <filesystem>
#include <string_view>

struct Answer;
struct Call;

// A file below a folder, or 304 when the client's copy is as new. Missing ones are a real 404: the game tells them apart.
Answer SendFile(const Call& call, const std::filesystem::path& folder, std::string_view name);
