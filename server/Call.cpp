#include "server/Call.h"

#include "base/Json.h"
#include "base/NameOf.h"

std::string Call::Header(std::string_view name) const {
  for (const auto& [known, value] : Headers)
    if (names::EqualIgnoringCase(known, name)) return value;
  return {};
}

Answer JsonAnswer(std::initializer_list<std::pair<std::string_view, std::string_view>> texts) {
  std::string json;
  for (const auto& [name, text] : texts) json += (json.empty() ? "{" : ", ") + JsonQuoted(name) + ": " + JsonQuoted(text);
  return {.Body = json + "}"};
}

Answer ErrorAnswer(int status, std::string_view why) { return {.Status = status, .Body = "{\"error\": " + JsonQuoted(why) + "}"}; }
