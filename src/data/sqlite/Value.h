#pragma once
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

#include "base/Bytes.h"
#include "base/DateTime.h"
#include "base/Decimal.h"

struct sqlite3_stmt;

namespace SQLite {

// What goes into a "?" of a statement, and what comes back where no row class says what to expect. None is NULL.
class Value : public std::variant<std::monostate, std::int64_t, double, std::string, Bytes, DateTime> {
 public:
  Value(std::nullptr_t = nullptr) {}
  template <std::integral T> Value(T value) : variant(std::int64_t(value)) {}
  template <std::floating_point T> Value(T value) : variant(double(value)) {}
  template <class E> requires std::is_enum_v<E> Value(E value) : variant(std::int64_t(value)) {}
  Value(const char* text) : variant(std::string(text)) {}
  Value(std::string_view text) : variant(std::string(text)) {}
  Value(std::string text) : variant(std::move(text)) {}
  Value(Bytes bytes) : variant(std::move(bytes)) {}
  Value(DateTime time) : variant(time) {}
  Value(const Decimal& number) : variant(number.ToDouble()) {}
  template <class T> Value(const std::optional<T>& value) : Value(value ? Value(*value) : Value()) {}

  bool IsNull() const { return index() == 0; }
  std::string ToText() const;  // NULL is "null"
};

// One value of the result row that a query stands on, in the form that the reader wants it. NULL reads as 0 or none.
class Cell {
 public:
  Cell(sqlite3_stmt* statement, int column, bool datesAsTicks) : statement_(statement), column_(column), datesAsTicks_(datesAsTicks) {}

  std::int64_t Whole() const;
  double Real() const;
  std::optional<std::string> Text() const;
  Bytes Blob() const;
  std::optional<DateTime> Date() const;  // none when it can't be read as one
  Value Any() const;

  template <class T>
  T As() const {
    if constexpr (std::is_same_v<T, bool>) return Whole() == 1;
    else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) return static_cast<T>(Whole());
    else if constexpr (std::is_floating_point_v<T>) return static_cast<T>(Real());
    else if constexpr (std::is_same_v<T, Decimal>) return Decimal::FromDouble(Real());
    else if constexpr (std::is_same_v<T, DateTime>) return Date().value_or(DateTime());
    else if constexpr (std::is_same_v<T, std::string>) return Text().value_or("");
    else if constexpr (std::is_same_v<T, Bytes>) return Blob();
    else return Text();
  }

 private:
  sqlite3_stmt* statement_;
  int column_;
  bool datesAsTicks_;
};

}  // namespace SQLite
