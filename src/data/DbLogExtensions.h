/*
 * Wraps the query, execute and scalar calls of a connection so that each can be timed and logged.
 * All three hand a lambda to Timed, which runs it exactly once whether or not logging is on, and
 * which passes the result through.
 */
#pragma once
#include <chrono>

#include "data/sqlite/ISQLiteConnection.h"

// The calls of a database connection, each with a line in the log of database calls while that is switched on.
// The context names the caller, as in "AppDataService.GetProducts".
class DbLogExtensions {
 public:
  // A plain bool without synchronisation, which is why it must not change once other threads use
  // the database.
  inline static bool Enabled = false;  // set once, before database work starts

  template <class Row, class... Args>
  static std::vector<std::shared_ptr<Row>> QueryLogged(SQLite::ISQLiteConnection& connection, std::string_view sql,
                                                       std::string_view context, const Args&... args) {
    // The lambda holds references only, which is fine as Timed runs it before returning.
    return Timed(sql, context, [&] { return connection.Query<Row>(sql, args...); }, args...);
  }
  template <class... Args>
  static int ExecuteLogged(SQLite::ISQLiteConnection& connection, std::string_view sql, std::string_view context, const Args&... args) {
    return Timed(sql, context, [&] { return connection.Execute(sql, args...); }, args...);
  }
  template <class T, class... Args>
  static T ExecuteScalarLogged(SQLite::ISQLiteConnection& connection, std::string_view sql, std::string_view context,
                               const Args&... args) {
    return Timed(sql, context, [&] { return connection.ExecuteScalar<T>(sql, args...); }, args...);
  }

  static void Log(std::string_view context, std::string_view sql, std::string_view paramSummary, std::int64_t elapsedMs);
  static std::string BuildParamSummary(const std::vector<SQLite::Value>& parameters);
  static std::string EscapeCsv(std::string_view value);

 private:
  template <class Call, class... Args>
  static auto Timed(std::string_view sql, std::string_view context, Call call, const Args&... args) {
    // With logging off no parameter text is built, so the call costs just this test.
    if (!Enabled) return call();
    const auto start = std::chrono::steady_clock::now();
    // If the call throws, no line is logged and the error goes on to the caller. The result is
    // held in a variable, so the call can't return void.
    auto result = call();
    // Part milliseconds are dropped: 2.9 ms is logged as 2. The clock is read before the
    // parameters are turned into text.
    const auto elapsed = std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::steady_clock::now() - start);
    Log(context, sql, BuildParamSummary(Listed(args...)), elapsed.count());
    return result;
  }
  // No arguments give an empty list.
  template <class... Args>
  static std::vector<SQLite::Value> Listed(const Args&... args) { return {SQLite::Value(args)...}; }
  // Chosen over the template when the caller passes a ready list, which is then used as it is and
  // not wrapped or copied.
  static const std::vector<SQLite::Value>& Listed(const std::vector<SQLite::Value>& args) { return args; }
};
