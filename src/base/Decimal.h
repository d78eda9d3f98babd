#pragma once
#include <compare>
#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// An exact decimal number of up to 28 digits, for multipliers and weights: 100 x 1.15 is 115, not 114.999.
class Decimal {
 public:
  constexpr Decimal() = default;
  template <std::integral T> constexpr Decimal(T whole) : mantissa_(whole) {}
  static Decimal FromDouble(double value);  // to 15 digits
  static std::optional<Decimal> Parse(std::string_view text);  // "1.15", "-3", " 2 "

  // What doesn't fit 28 digits throws std::overflow_error; dividing by zero throws std::domain_error.
  friend Decimal operator+(Decimal a, Decimal b);
  friend Decimal operator-(Decimal a, Decimal b) { return a + -b; }
  friend Decimal operator*(Decimal a, Decimal b);
  friend Decimal operator/(Decimal a, Decimal b);
  Decimal operator-() const { return Decimal(-mantissa_, scale_); }
  Decimal& operator+=(Decimal other) { return *this = *this + other; }
  Decimal& operator-=(Decimal other) { return *this = *this - other; }

  friend bool operator==(Decimal a, Decimal b) { return (a <=> b) == 0; }
  friend std::strong_ordering operator<=>(Decimal a, Decimal b);

  Decimal Truncate() const;             // toward zero
  Decimal Round(int digits = 0) const;  // halves to even
  std::int32_t ToInt32() const;         // toward zero; throws std::overflow_error when it doesn't fit
  std::int64_t ToInt64() const;
  float ToFloat() const { return float(ToDouble()); }
  double ToDouble() const;
  std::string ToString() const;

 private:
  constexpr Decimal(__int128 mantissa, int scale) : mantissa_(mantissa), scale_(scale) {}
  __int128 mantissa_ = 0;
  int scale_ = 0;  // digits behind the point, 0 to 28
};
