#pragma once
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// A length of time in ticks of 100 nanoseconds.
struct TimeSpan {
  static constexpr std::int64_t TicksPerSecond = 10'000'000;

  std::int64_t ticks = 0;

  static TimeSpan FromSeconds(double seconds);
  static constexpr TimeSpan FromMilliseconds(std::int64_t count) { return {count * (TicksPerSecond / 1000)}; }
  static TimeSpan FromMinutes(double minutes) { return FromSeconds(minutes * 60); }
  static TimeSpan FromHours(double hours) { return FromSeconds(hours * 3600); }
  static TimeSpan FromDays(double days) { return FromSeconds(days * 86400); }

  // The parts of a clock: 26 hours are 1 day and 2 hours. All parts of a negative span are negative.
  int Days() const { return int(ticks / TicksPerSecond / 86400); }
  int Hours() const { return int(ticks / TicksPerSecond / 3600 % 24); }
  int Minutes() const { return int(ticks / TicksPerSecond / 60 % 60); }
  int Seconds() const { return int(ticks / TicksPerSecond % 60); }
  int Milliseconds() const { return int(ticks / (TicksPerSecond / 1000) % 1000); }

  double TotalDays() const { return TotalSeconds() / 86400; }
  double TotalHours() const { return TotalSeconds() / 3600; }
  double TotalMinutes() const { return TotalSeconds() / 60; }
  double TotalSeconds() const { return double(ticks) / TicksPerSecond; }
  double TotalMilliseconds() const { return double(ticks) / (TicksPerSecond / 1000.0); }

  friend constexpr auto operator<=>(const TimeSpan&, const TimeSpan&) = default;
  friend constexpr TimeSpan operator+(TimeSpan a, TimeSpan b) { return {a.ticks + b.ticks}; }
  friend constexpr TimeSpan operator-(TimeSpan a, TimeSpan b) { return {a.ticks - b.ticks}; }
  friend constexpr TimeSpan operator-(TimeSpan a) { return {-a.ticks}; }
};

// A moment in UTC, in ticks of 100 nanoseconds since the beginning of year 1. The default is that beginning, which
// the game reads as "no date". Local time appears only in functions with "Local" in their name.
struct DateTime {
  std::int64_t ticks = 0;

  static DateTime Now();  // the machine's clock; the game's own clock is TimeManager
  static constexpr DateTime Min() { return {}; }
  static constexpr DateTime Max() { return {3'155'378'975'999'999'999}; }
  static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);  // none outside the calendar: throws
  static DateTime FromUnixSeconds(std::int64_t seconds);
  std::int64_t UnixSeconds() const;

  int Year() const;
  int Month() const;
  int Day() const;
  int DayOfWeek() const;  // Sunday is 0
  int DayOfYear() const;
  int Hour() const { return int(ticks / TimeSpan::TicksPerSecond / 3600 % 24); }
  int Minute() const { return int(ticks / TimeSpan::TicksPerSecond / 60 % 60); }
  int Second() const { return int(ticks / TimeSpan::TicksPerSecond % 60); }
  int Millisecond() const { return int(ticks / (TimeSpan::TicksPerSecond / 1000) % 1000); }
  DateTime Date() const { return {ticks - ticks % (86400 * TimeSpan::TicksPerSecond)}; }  // midnight

  DateTime AddMonths(int months) const;  // the last day of a shorter month
  DateTime AddDays(double days) const { return *this + TimeSpan::FromDays(days); }
  DateTime AddHours(double hours) const { return *this + TimeSpan::FromHours(hours); }
  DateTime AddMinutes(double minutes) const { return *this + TimeSpan::FromMinutes(minutes); }
  DateTime AddSeconds(double seconds) const { return *this + TimeSpan::FromSeconds(seconds); }

  DateTime ToLocal() const;    // the reading of a local clock, as ticks; compare it only with other local readings
  DateTime LocalToUtc() const;

  std::string ToString() const;      // "2026-03-09 17:05:00"
  std::string ToIso() const;         // "2026-03-09T17:05:00.0000000Z"
  std::string ToHttp() const;        // "Mon, 09 Mar 2026 17:05:00 GMT"
  // With y, M, d, H, h, m, s, f, "tt" (AM, PM), "MMM", "MMMM", "ddd" and "dddd" in English, as in "dd MMM yyyy 'at' HH:mm".
  std::string ToString(std::string_view pattern) const;

  // Reads the forms that the three functions above write, with or without time, fraction and zone; else none.
  static std::optional<DateTime> Parse(std::string_view text);

  friend constexpr auto operator<=>(const DateTime&, const DateTime&) = default;
  friend constexpr DateTime operator+(DateTime a, TimeSpan b) { return {a.ticks + b.ticks}; }
  friend constexpr DateTime operator-(DateTime a, TimeSpan b) { return {a.ticks - b.ticks}; }
  friend constexpr TimeSpan operator-(DateTime a, DateTime b) { return {a.ticks - b.ticks}; }
};
