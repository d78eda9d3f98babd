#include "data/sqlite/Value.h"

#include "base/Format.h"
#include "data/sqlite/Driver.h"

namespace SQLite {

using Driver = SQLite3Driver::SQLite3_BuiltInDriver;

std::string Value::ToText() const {
  return std::visit([]<class T>(const T& value) -> std::string {
    if constexpr (std::is_same_v<T, std::monostate>) return "null";
    else if constexpr (std::is_same_v<T, Bytes>) return std::to_string(value.size()) + " bytes";
    else return ::ToText(value);
  }, static_cast<const variant&>(*this));
}

std::int64_t Cell::Whole() const { return Driver::ColumnInt64(statement_, column_); }
double Cell::Real() const { return Driver::ColumnDouble(statement_, column_); }
std::optional<std::string> Cell::Text() const { return Driver::ColumnString(statement_, column_); }
Bytes Cell::Blob() const { return Driver::ColumnByteArray(statement_, column_); }

std::optional<DateTime> Cell::Date() const {
  if (datesAsTicks_) return DateTime{Whole()};
  return DateTime::Parse(Text().value_or(""));
}

Value Cell::Any() const {
  switch (Driver::ColumnType(statement_, column_)) {
    case ColType::Integer: return Whole();
    case ColType::Float: return Real();
    case ColType::Text: return Text();
    case ColType::Blob: return Blob();
    default: return nullptr;
  }
}

}  // namespace SQLite
