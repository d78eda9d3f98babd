/*
 * Builds one comma-separated line for each database call and sends it to the transaction log if
 * there is one, else to the general log.
 */
#include "data/DbLogExtensions.h"

#include <pthread.h>
#include <unistd.h>

#include "base/Log.h"
#include "base/Utf8.h"
#include "shell/BuildInfo.h"

namespace {

constexpr std::size_t LongestSql = 200;  // letters

std::string ThreadName() {
  // Thread names on Linux take at most 15 characters and a terminator. The buffer starts empty
  // because the call's result is not checked.
  char name[16] = "";
  pthread_getname_np(pthread_self(), name, sizeof name);
  return name;
}

// Cuts by letters, not bytes, so no UTF-8 sequence is split. 200 letters stay whole, 201 become
// 200 and "...".
std::string Shortened(std::string_view sql) {
  const std::u32string letters = ToLetters(sql);
  return letters.size() > LongestSql ? ToUtf8(letters.substr(0, LongestSql)) + "..." : std::string(sql);
}

}  // namespace

void DbLogExtensions::Log(std::string_view context, std::string_view sql, std::string_view paramSummary, std::int64_t elapsedMs) {
  std::string line = "[DB]";
  // The SQL is shortened before it is escaped, otherwise the cut could take the closing quote.
  for (const std::string& field : {EscapeCsv(context), std::to_string(gettid()), EscapeCsv(ThreadName()), std::to_string(elapsedMs),
                                   EscapeCsv(Shortened(sql)), EscapeCsv(paramSummary)})
    line += "," + field;
  if (const auto log = BuildInfo::DbLog.Get()) log->LogToTransactionFile(line);
  else LogInfo(line);
}

std::string DbLogExtensions::BuildParamSummary(const std::vector<SQLite::Value>& parameters) {
  std::string summary;
  // Only the first element lies at data(), so it alone gets no bar: 5 and 7 give "5|7".
  for (const auto& parameter : parameters) summary += (&parameter == parameters.data() ? "" : "|") + parameter.ToText();
  return summary;
}

std::string DbLogExtensions::EscapeCsv(std::string_view value) {
  // Doubles inner quotes and wraps the value only when it needs it: a,b becomes "a,b" while ab
  // stays bare.
  std::string escaped;
  for (char c : value) escaped += c == '"' ? std::string("\"\"") : std::string(1, c);
  return value.find_first_of(",\"\n\r") == std::string_view::npos ? escaped : "\"" + escaped + "\"";
}
