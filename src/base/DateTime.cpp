/*
 * Converts between tick counts, calendar dates, clock readings and text. One number lies under it
 * all: ticks in UTC since the beginning of year 1, from which std::chrono makes the date while the
 * remainder within a day gives the time. Reading passes one Scanner by reference from helper to
 * helper, so each goes on where the last one stopped. Writing replaces runs of equal letters in a
 * pattern. The shared state is the offset that SetNow() lays over the machine's clock.
 */
#include "base/DateTime.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <chrono>
#include <cmath>
#include <ctime>
#include <stdexcept>

#include "base/SetNow.h"

namespace {

using namespace std::chrono;

constexpr std::int64_t TicksPerDay = 86400 * TimeSpan::TicksPerSecond;
constexpr std::int64_t UnixEpochTicks = 621'355'968'000'000'000;
// Atomic, since Now() may read it on one thread while SetNow() changes it on another.
std::atomic<std::int64_t> ticksAhead;  // of the machine's clock
constexpr const char* Months[] = {"January", "February", "March", "April", "May", "June",
                                  "July", "August", "September", "October", "November", "December"};
constexpr const char* Weekdays[] = {"Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday"};

// The time of day is taken off before the division, which then leaves no rest. Otherwise moments
// before 1970 would be rounded towards zero and land on the following day.
sys_days DaysOf(DateTime time) { return sys_days(days((time.ticks - time.ticks % TicksPerDay - UnixEpochTicks) / TicksPerDay)); }
year_month_day DateOf(DateTime time) { return year_month_day(DaysOf(time)); }
DateTime At(sys_days day) { return {day.time_since_epoch().count() * TicksPerDay + UnixEpochTicks}; }

// Reads digits and fixed characters from the front of a text.
class Scanner {
 public:
  explicit Scanner(std::string_view text) : rest_(text) {}

  // Takes exactly this many digits, or none at all: on failure the text stays where it was.
  std::optional<int> Number(std::size_t digits) {
    if (rest_.size() < digits) return std::nullopt;
    int value = 0;
    for (char c : rest_.substr(0, digits)) {
      if (c < '0' || c > '9') return std::nullopt;
      value = value * 10 + (c - '0');
    }
    rest_.remove_prefix(digits);
    return value;
  }
  bool Skip(char c) {
    if (!rest_.starts_with(c)) return false;
    rest_.remove_prefix(1);
    return true;
  }
  // The first digit is worth a tenth of a second, so "5" gives 5,000,000 ticks. After seven digits
  // the unit has become 0: further ones are passed over without counting.
  std::int64_t FractionTicks() {
    std::int64_t ticks = 0, unit = TimeSpan::TicksPerSecond / 10;
    for (; !rest_.empty() && rest_[0] >= '0' && rest_[0] <= '9'; rest_.remove_prefix(1), unit /= 10) ticks += (rest_[0] - '0') * unit;
    return ticks;
  }
  // Compares and consumes just the first three letters and returns the index in the list, counted
  // from 0.
  std::optional<std::size_t> Name(const char* const* names, std::size_t count) {
    for (std::size_t i = 0; i < count; ++i)
      if (rest_.starts_with(std::string_view(names[i]).substr(0, 3))) return rest_.remove_prefix(3), i;
    return std::nullopt;
  }
  bool IsAtEnd() const { return rest_.empty(); }

 private:
  std::string_view rest_;
};

std::optional<DateTime> MakeTime(int year, int month, int day, int hour, int minute, int second) {
  const year_month_day date{std::chrono::year(year), std::chrono::month(unsigned(month)), std::chrono::day(unsigned(day))};
  // Day and month are checked together, so 29 February passes in leap years alone. A leap second,
  // 60, is refused.
  if (!date.ok() || year < 1 || year > 9999 || hour > 23 || minute > 59 || second > 59 || hour < 0 || minute < 0 || second < 0)
    return std::nullopt;
  return At(sys_days(date)) + TimeSpan{(hour * 3600LL + minute * 60 + second) * TimeSpan::TicksPerSecond};
}

std::optional<std::array<int, 3>> ReadClock(Scanner& scan) {
  const auto hour = scan.Number(2);
  if (!hour || !scan.Skip(':')) return std::nullopt;
  const auto minute = scan.Number(2);
  if (!minute) return std::nullopt;
  // Seconds may be left out, but a colon after the minutes demands them.
  const auto second = scan.Skip(':') ? scan.Number(2) : std::optional(0);
  if (!second) return std::nullopt;
  return std::array{*hour, *minute, *second};
}

// "Z", "+02:00", "+0200" or nothing.
std::optional<TimeSpan> ReadZone(Scanner& scan) {
  if (scan.Skip('Z') || scan.IsAtEnd()) return TimeSpan{};
  const bool east = scan.Skip('+');
  if (!east && !scan.Skip('-')) return std::nullopt;
  const auto hours = scan.Number(2);
  scan.Skip(':');
  // "+02" is enough. With a colon or without, two more digits are needed if anything follows the
  // hours.
  const auto minutes = scan.IsAtEnd() ? std::optional(0) : scan.Number(2);
  if (!hours || !minutes) return std::nullopt;
  const auto offset = TimeSpan::FromMinutes(*hours * 60 + *minutes);
  return east ? offset : -offset;
}

std::optional<DateTime> ReadIso(std::string_view text) {
  Scanner scan(text);
  const auto year = scan.Number(4);
  if (!year || !scan.Skip('-')) return std::nullopt;
  const auto month = scan.Number(2);
  if (!month || !scan.Skip('-')) return std::nullopt;
  const auto day = scan.Number(2);
  if (!day) return std::nullopt;
  // A date alone is midnight UTC.
  if (scan.IsAtEnd()) return MakeTime(*year, *month, *day, 0, 0, 0);
  if (!scan.Skip('T') && !scan.Skip(' ')) return std::nullopt;
  const auto clock = ReadClock(scan);
  if (!clock) return std::nullopt;
  const TimeSpan fraction{scan.Skip('.') ? scan.FractionTicks() : 0};
  const auto zone = ReadZone(scan);
  const auto time = MakeTime(*year, *month, *day, (*clock)[0], (*clock)[1], (*clock)[2]);
  if (!time || !zone || !scan.IsAtEnd()) return std::nullopt;
  // Clocks east of Greenwich are ahead, so their offset is taken off: 19:05+02:00 is 17:05 in UTC.
  const DateTime utc = *time + fraction - *zone;
  // The offset can push a valid reading out of the calendar, as with 0001-01-01T00:00+02:00.
  return utc < DateTime::Min() || utc > DateTime::Max() ? std::nullopt : std::optional(utc);
}

// "Mon, 09 Mar 2026 17:05:00 GMT"
std::optional<DateTime> ReadHttp(std::string_view text) {
  Scanner scan(text);
  if (!scan.Name(Weekdays, 7) || !scan.Skip(',') || !scan.Skip(' ')) return std::nullopt;
  const auto day = scan.Number(2);
  if (!day || !scan.Skip(' ')) return std::nullopt;
  const auto month = scan.Name(Months, 12);
  if (!month || !scan.Skip(' ')) return std::nullopt;
  const auto year = scan.Number(4);
  if (!year || !scan.Skip(' ')) return std::nullopt;
  const auto clock = ReadClock(scan);
  if (!clock || !scan.Skip(' ')) return std::nullopt;
  // Name() counts months from 0, MakeTime() from 1.
  return MakeTime(*year, int(*month) + 1, *day, (*clock)[0], (*clock)[1], (*clock)[2]);
}

std::string Padded(int value, std::size_t width) {
  std::string digits = std::to_string(value);
  // Longer numbers aren't cut: the width is a minimum.
  return digits.size() < width ? std::string(width - digits.size(), '0') + digits : digits;
}

std::string Named(std::string_view name, std::size_t width) { return std::string(name.substr(0, width == 3 ? 3 : name.npos)); }

std::string Part(DateTime time, char kind, std::size_t width) {
  switch (kind) {
    case 'y': return width == 2 ? Padded(time.Year() % 100, 2) : Padded(time.Year(), width);
    case 'M': return width < 3 ? Padded(time.Month(), width) : Named(Months[time.Month() - 1], width);
    case 'd': return width < 3 ? Padded(time.Day(), width) : Named(Weekdays[time.DayOfWeek()], width);
    case 'H': return Padded(time.Hour(), width);
    // Hours run 12, 1, ... 11: 0 gives 11 % 12 + 1 = 12, and 13 gives 24 % 12 + 1 = 1.
    case 'h': return Padded((time.Hour() + 11) % 12 + 1, width);
    case 'm': return Padded(time.Minute(), width);
    case 's': return Padded(time.Second(), width);
    // Padded to all seven digits first, so that leading zeros survive, then cut without rounding:
    // 0.0459 s with "fff" is "045".
    case 'f': return Padded(int(time.ticks % TimeSpan::TicksPerSecond), 7).substr(0, width);
    default: return time.Hour() < 12 ? "AM" : "PM";
  }
}

std::int64_t LocalOffsetSeconds(std::int64_t unixSeconds) {
  const std::time_t seconds = unixSeconds;
  std::tm local{};
  // The offset holds for that very moment, summer time included. If the system can't convert it,
  // local time equals UTC.
  return localtime_r(&seconds, &local) ? local.tm_gmtoff : 0;
}

}  // namespace

// Rounds to the nearest tick, since a product of doubles may fall just short of a whole number.
TimeSpan TimeSpan::FromSeconds(double seconds) { return {std::llround(seconds * TicksPerSecond)}; }

DateTime DateTime::Now() {
  return {UnixEpochTicks + duration_cast<nanoseconds>(system_clock::now().time_since_epoch()).count() / 100 + ticksAhead};
}
// Now() already contains the old offset, so the difference is added, not stored. With the clock 3
// hours ahead, setting it back by 2 leaves 1.
void SetNow(DateTime now) { ticksAhead += (now - DateTime::Now()).ticks; }

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second) {
  if (const auto time = MakeTime(year, month, day, hour, minute, second)) return *time;
  throw std::out_of_range("no such day or time");
}

DateTime DateTime::FromUnixSeconds(std::int64_t seconds) { return {UnixEpochTicks + seconds * TimeSpan::TicksPerSecond}; }
std::int64_t DateTime::UnixSeconds() const {
  const std::int64_t since = ticks - UnixEpochTicks;
  // Division rounds towards zero, but seconds before 1970 must round down: 1.5 seconds before it
  // gives -1 - 1 = -2.
  return since / TimeSpan::TicksPerSecond - (since % TimeSpan::TicksPerSecond < 0);
}

int DateTime::Year() const { return int(DateOf(*this).year()); }
int DateTime::Month() const { return int(unsigned(DateOf(*this).month())); }
int DateTime::Day() const { return int(unsigned(DateOf(*this).day())); }
int DateTime::DayOfWeek() const { return int(weekday(DaysOf(*this)).c_encoding()); }
int DateTime::DayOfYear() const { return (DaysOf(*this) - sys_days(DateOf(*this).year() / January / 1)).count() + 1; }

DateTime DateTime::AddMonths(int months) const {
  const auto date = DateOf(*this);
  const auto month = year_month(date.year(), date.month()) + std::chrono::months(months);
  // The day is held to the month's last: 31 January 2026 plus one month is 28 February. The time
  // of day is put back afterwards.
  const auto last = year_month_day_last(month.year(), month.month() / std::chrono::last).day();
  return At(sys_days(month / std::min(date.day(), last))) + TimeSpan{ticks % TicksPerDay};
}

DateTime DateTime::ToLocal() const { return {ticks + LocalOffsetSeconds(UnixSeconds()) * TimeSpan::TicksPerSecond}; }
DateTime DateTime::LocalToUtc() const {
  // The offset depends on the UTC moment that is still wanted, so the local reading first stands
  // in for it. The second look-up corrects this near a clock change: where +1 becomes +2 at 01:00
  // UTC, local 01:30 first gets +2, giving 23:30 the day before; there +1 holds, and the result is
  // 00:30.
  const DateTime guess{ticks - LocalOffsetSeconds(UnixSeconds()) * TimeSpan::TicksPerSecond};
  return {ticks - LocalOffsetSeconds(guess.UnixSeconds()) * TimeSpan::TicksPerSecond};
}

std::string DateTime::ToString() const { return ToString("yyyy-MM-dd HH:mm:ss"); }
std::string DateTime::ToIso() const { return ToString("yyyy-MM-ddTHH:mm:ss.fffffffZ"); }
// GMT stands in quotes because its M would otherwise be replaced by the month.
std::string DateTime::ToHttp() const { return ToString("ddd, dd MMM yyyy HH:mm:ss 'GMT'"); }

std::string DateTime::ToString(std::string_view pattern) const {
  std::string text;
  while (!pattern.empty()) {
    const char kind = pattern[0];
    if (kind == '\'') {
      const std::size_t close = std::min(pattern.find('\'', 1), pattern.size() - 1);
      text += pattern.substr(1, close - 1);
      pattern.remove_prefix(close + 1);
      continue;
    }
    // A run of one letter is one part, and its length selects the form: "MM" is 03, "MMM" is Mar.
    const std::size_t width = std::min(pattern.find_first_not_of(kind), pattern.size());
    // Any other character is copied, which is how the T and Z of ToIso() get through unquoted. A
    // single t is copied too.
    const bool known = std::string_view("yMdHhmsf").find(kind) != std::string_view::npos || pattern.starts_with("tt");
    text += known ? Part(*this, kind, width) : std::string(pattern.substr(0, width));
    pattern.remove_prefix(width);
  }
  return text;
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
  while (text.starts_with(' ')) text.remove_prefix(1);
  while (text.ends_with(' ')) text.remove_suffix(1);
  // The order decides nothing but speed: one form begins with a digit, the other with a weekday.
  if (auto time = ReadIso(text)) return time;
  return ReadHttp(text);
}
