#include "base/Base64.h"

#include <openssl/evp.h>

std::string ToBase64(std::span<const std::uint8_t> data) {
  std::string text((data.size() + 2) / 3 * 4 + 1, '\0');  // the library ends the text with a zero
  text.resize(std::size_t(EVP_EncodeBlock(reinterpret_cast<std::uint8_t*>(text.data()), data.data(), int(data.size()))));
  return text;
}

std::optional<Bytes> FromBase64(std::string_view text) {
  const std::size_t end = text.find_last_not_of('=') + 1, padding = text.size() - end;
  if (text.size() % 4 != 0 || padding > 2 || text.find_first_of("= \t\r\n") < end) return std::nullopt;
  Bytes data(text.size() / 4 * 3);
  const int size = EVP_DecodeBlock(data.data(), reinterpret_cast<const std::uint8_t*>(text.data()), int(text.size()));
  if (size != int(data.size())) return std::nullopt;  // the library passes over some characters at the end
  data.resize(data.size() - padding);
  return data;
}
