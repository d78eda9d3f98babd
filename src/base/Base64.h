#pragma once
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "base/Bytes.h"

std::string ToBase64(std::span<const std::uint8_t> data);
std::optional<Bytes> FromBase64(std::string_view text);  // none when the text isn't Base64 with its "=" at the end
