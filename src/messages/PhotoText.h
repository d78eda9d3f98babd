#pragma once
#include "base/Base64.h"

// Photos travel as Base64 of Base64.

inline std::string ToPhotoText(std::span<const std::uint8_t> jpeg) {
  const std::string once = ToBase64(jpeg);
  return ToBase64({reinterpret_cast<const std::uint8_t*>(once.data()), once.size()});
}

// Empty when it is no JPEG.
inline std::string FromPhotoText(std::string_view text) {
  const auto decoded = [](std::string_view encoded) {
    const Bytes data = FromBase64(encoded).value_or(Bytes());
    return std::string(data.begin(), data.end());
  };
  const std::string photo = decoded(decoded(text));
  return photo.starts_with("\xFF\xD8") ? photo : "";
}
