/*
 * Does arithmetic in powers of ten on numbers made of a whole mantissa and a scale, the count of
 * digits behind the point: 1.25 is 125 with scale 2. Parsing, the arithmetic operators and
 * rounding work out a raw mantissa in 128 bits and hand it to Fit(), which shortens it to 28
 * digits or throws. The operators rely on that bound in their operands, as it leaves them room for
 * steps in between.
 */
#include "base/Decimal.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>
#include <stdexcept>

#include "base/Parse.h"

namespace {

using Wide = __int128;
constexpr int MaxDigits = 28;

constexpr Wide Power(int exponent) {
  Wide power = 1;
  while (exponent-- > 0) power *= 10;
  return power;
}
// The first mantissa that is too long, 10^28.
constexpr Wide Limit = Power(MaxDigits);

Wide Magnitude(Wide value) { return value < 0 ? -value : value; }

// Divides, halves to even.
Wide DivideRounded(Wide value, Wide divisor) {
  // Compares the rest with what is missing to the next whole, which avoids doubling it. 25 / 10
  // leaves 5 and 5, a tie, and stays at the even 2; 35 / 10 goes to 4.
  const Wide whole = value / divisor, rest = Magnitude(value % divisor), half = Magnitude(divisor) - rest;
  const bool up = rest > half || (rest == half && whole % 2 != 0);
  // The direction comes from the operands because whole may be 0 and have no sign: -7 / 10 becomes
  // -1.
  return up ? whole + ((value < 0) == (divisor < 0) ? 1 : -1) : whole;
}

[[noreturn]] void Overflow() { throw std::overflow_error("the decimal number has more than 28 digits"); }

struct Parts {
  Wide mantissa;
  int scale;
};

// Gives up digits behind the point until the number fits.
Parts Fit(Wide mantissa, int scale) {
  while (scale > 0 && (Magnitude(mantissa) >= Limit || scale > MaxDigits)) mantissa = DivideRounded(mantissa, 10), --scale;
  // Also catches rounding that carries into a 29th digit, as when 28 nines and a .6 are rounded
  // up.
  if (Magnitude(mantissa) >= Limit) Overflow();
  while (scale > 0 && mantissa % 10 == 0) mantissa /= 10, --scale;
  // Zeros behind the point are gone by now: 1.50 ends as 15 with scale 1.
  return {mantissa, scale};
}

}  // namespace

std::optional<Decimal> Decimal::Parse(std::string_view text) {
  text = Trimmed(text);
  const bool negative = text.starts_with('-');
  if (negative || text.starts_with('+')) text.remove_prefix(1);
  Wide mantissa = 0;
  int scale = 0;
  bool point = false, digits = false;
  for (char c : text) {
    if (c == '.' && !point) {
      point = true;
      continue;
    }
    if (c < '0' || c > '9') return std::nullopt;
    digits = true;
    if (point && (scale == MaxDigits || mantissa >= Limit / 10)) continue;  // finer than 28 digits can tell
    // There are 28 digits already, so another whole one can't be held. This returns none, and
    // Fit() below has no reason to throw.
    if (mantissa >= Limit / 10) return std::nullopt;
    mantissa = mantissa * 10 + (c - '0');
    scale += point;
  }
  // ".5" and "5." pass, a lone point or sign doesn't.
  if (!digits) return std::nullopt;
  const Parts parts = Fit(mantissa, scale);
  return Decimal(negative ? -parts.mantissa : parts.mantissa, parts.scale);
}

Decimal Decimal::FromDouble(double value) {
  if (!std::isfinite(value) || std::abs(value) >= 1e28) Overflow();
  char text[400];
  const int wholeDigits = std::abs(value) >= 1 ? int(std::floor(std::log10(std::abs(value)))) + 1 : 0;
  // Keeps 15 digits, counting those before the point, to shed the noise of binary fractions:
  // 0.30000000000000004 becomes 0.3.
  const auto end = std::to_chars(text, text + sizeof text, value, std::chars_format::fixed, std::clamp(15 - wholeDigits, 0, MaxDigits)).ptr;
  return Parse({text, std::size_t(end - text)}).value();
}

Decimal operator+(Decimal a, Decimal b) {
  if (a.scale_ < b.scale_) std::swap(a, b);
  // The coarser number is widened as far as it can be; beyond that its partner's last digits can't be kept anyway.
  int scale = b.scale_;
  Wide coarse = b.mantissa_;
  while (scale < a.scale_ && Magnitude(coarse) < Limit) coarse *= 10, ++scale;
  // Brings the finer number to the common scale. For 1.5 + 0.25, 15 was widened to 150, 25 stays,
  // and 175 with scale 2 is 1.75.
  const Wide fine = DivideRounded(a.mantissa_, Power(a.scale_ - scale));
  const Parts sum = Fit(coarse + fine, scale);
  return Decimal(sum.mantissa, sum.scale);
}

Decimal operator*(Decimal a, Decimal b) {
  // Two mantissas of 28 digits don't fit 128 bits: drop the last digits of the longer one first.
  while (a.mantissa_ != 0 &&
         Magnitude(b.mantissa_) > std::numeric_limits<std::int64_t>::max() * Wide(1'000'000'000'000'000'000) / Magnitude(a.mantissa_)) {
    Decimal& longer = Magnitude(a.mantissa_) > Magnitude(b.mantissa_) ? a : b;
    // Digits before the point can't be dropped without changing the size of the number.
    if (longer.scale_ == 0) Overflow();
    longer = Decimal(DivideRounded(longer.mantissa_, 10), longer.scale_ - 1);
  }
  const Parts product = Fit(a.mantissa_ * b.mantissa_, a.scale_ + b.scale_);
  return Decimal(product.mantissa, product.scale);
}

Decimal operator/(Decimal a, Decimal b) {
  if (b.mantissa_ == 0) throw std::domain_error("a decimal number is divided by zero");
  Wide whole = a.mantissa_ / b.mantissa_, rest = a.mantissa_ % b.mantissa_;
  int scale = a.scale_ - b.scale_;
  // Long division, a digit a round, until nothing is left or the digits run out. A negative scale
  // must first climb to 0: 6 / 0.25 starts as 6 / 25 with scale -2 and passes 2 to reach 24 with
  // scale 0.
  while ((scale < 0 || rest != 0) && scale < MaxDigits && Magnitude(whole) < Limit / 10) {
    rest *= 10;
    whole = whole * 10 + rest / b.mantissa_;
    rest %= b.mantissa_;
    ++scale;
  }
  if (scale < 0) Overflow();
  const Parts quotient = Fit(whole, scale);
  return Decimal(quotient.mantissa, quotient.scale);
}

std::strong_ordering operator<=>(Decimal a, Decimal b) {
  const Wide left = a.mantissa_ / Power(a.scale_), right = b.mantissa_ / Power(b.scale_);
  if (left != right) return left <=> right;
  // With equal whole parts, the fractions are compared at 28 places, where they still fit;
  // widening whole mantissas could overflow. The rests keep their signs, so -0.5 comes before 0.5.
  const Wide leftRest = a.mantissa_ % Power(a.scale_) * Power(MaxDigits - a.scale_);
  return leftRest <=> b.mantissa_ % Power(b.scale_) * Power(MaxDigits - b.scale_);
}

Decimal Decimal::Truncate() const { return Decimal(mantissa_ / Power(scale_), 0); }

Decimal Decimal::Round(int digits) const {
  if (scale_ <= digits) return *this;
  const Parts rounded = Fit(DivideRounded(mantissa_, Power(scale_ - digits)), digits);
  return Decimal(rounded.mantissa, rounded.scale);
}

std::int64_t Decimal::ToInt64() const {
  const Wide whole = mantissa_ / Power(scale_);
  // The fraction is cut off before this check. A value that changes on its way through 64 bits
  // didn't fit.
  if (whole != std::int64_t(whole)) throw std::overflow_error("the decimal number doesn't fit 64 bits");
  return std::int64_t(whole);
}

std::int32_t Decimal::ToInt32() const {
  const std::int64_t whole = ToInt64();
  if (whole != std::int32_t(whole)) throw std::overflow_error("the decimal number doesn't fit 32 bits");
  return std::int32_t(whole);
}

// Goes through text, since converting mantissa and power to double and dividing would round
// several times.
double Decimal::ToDouble() const { return ParseDouble(ToString()).value_or(0); }

std::string Decimal::ToString() const {
  std::string digits;
  // Writes digits from the last to the first, and goes on until one stands before the point: 5
  // with scale 2 gives "500", then "50.0", turned round "0.05". Zero gets its one digit the same
  // way.
  for (Wide rest = Magnitude(mantissa_); rest > 0 || int(digits.size()) <= scale_; rest /= 10) digits += char('0' + int(rest % 10));
  if (scale_ > 0) digits.insert(std::size_t(scale_), ".");
  if (mantissa_ < 0) digits += '-';
  std::reverse(digits.begin(), digits.end());
  return digits;
}
