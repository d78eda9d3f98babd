#include "server/Call.h"

#include "base/NameOf.h"

std::string Call::Header(std::string_view name) const {
  for (const auto& [known, value] : Headers)
    if (names::EqualIgnoringCase(known, name)) return value;
  return {};
}

Answer ErrorAnswer(int status, std::string_view why) { return {.Status = status, .Body = "{\"error\": " + JsonQuoted(why) + "}"}; }
