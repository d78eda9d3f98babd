#include "server/Base64.h"

#include <openssl/evp.h>

std::string FromBase64(std::string_view text) {
  if (text.size() % 4 != 0) return {};
  std::string bytes(text.size() / 4 * 3, '\0');
  const int size = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
                                   reinterpret_cast<const unsigned char*>(text.data()), int(text.size()));
  const int padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;  // decoded as zeros
  if (size < padding) return {};
  bytes.resize(std::size_t(size - padding));
  return bytes;
}
