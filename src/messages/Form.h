#pragma once
#include <charconv>
#include <string>
#include <string_view>

#include "messages/Arguments.h"

// Fields as web forms post them: "deviceId=ab12&response=a%20coat"

namespace messages {

inline std::string Escaped(std::string_view text) {
  constexpr std::string_view digits = "0123456789ABCDEF", plain = "0123456789-._~";
  std::string escaped;
  for (const unsigned char c : text) {
    const bool isLetter = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
    if (isLetter || plain.find(char(c)) != plain.npos) escaped += char(c);
    else escaped.append({'%', digits[c >> 4], digits[c & 15]});
  }
  return escaped;
}

inline std::string Unescaped(std::string_view text) {
  std::string plain;
  for (; !text.empty(); text.remove_prefix(1)) {
    unsigned char code = 0;
    const bool isCode = text[0] == '%' && text.size() > 2 && std::from_chars(&text[1], &text[1] + 2, code, 16).ptr == &text[1] + 2;
    plain += isCode ? char(code) : text[0] == '+' ? ' ' : text[0];
    if (isCode) text.remove_prefix(2);
  }
  return plain;
}

}  // namespace messages

inline std::string ToForm(const Arguments& fields) {
  std::string form;
  for (const auto& [name, value] : fields) form += (form.empty() ? "" : "&") + messages::Escaped(name) + "=" + messages::Escaped(value);
  return form;
}

inline Arguments FromForm(std::string_view form) {
  Arguments fields;
  while (!form.empty()) {
    const std::string_view field = form.substr(0, form.find('&'));
    const std::string_view name = field.substr(0, field.find('='));
    const std::string_view value = field.substr(std::min(name.size() + 1, field.size()));
    if (!field.empty()) fields.Set(messages::Unescaped(name), messages::Unescaped(value));
    form.remove_prefix(std::min(form.size(), field.size() + 1));
  }
  return fields;
}
