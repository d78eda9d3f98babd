#include "data/sqlite/Row.h"

namespace SQLite {

void TableMapping::Add(const ColumnMapping& column) {
  if (column.IsKey) Key = Columns.size();
  Columns.push_back(column);
}

const ColumnMapping* AnyRow::Find(std::string_view member, const void* stored) const {
  for (const ColumnMapping& column : Mapping().Columns)
    if (column.Member == member && column.Kind->Stored == stored) return &column;
  return nullptr;
}

void AnyRow::SetInt(std::string_view member, std::int32_t value) { Assign(member, value); }
void AnyRow::SetFloat(std::string_view member, float value) { Assign(member, value); }
void AnyRow::SetDouble(std::string_view member, double value) { Assign(member, value); }
void AnyRow::SetBool(std::string_view member, bool value) { Assign(member, value); }
void AnyRow::SetString(std::string_view member, std::optional<std::string> value) { Assign(member, std::move(value)); }
void AnyRow::SetDateTime(std::string_view member, DateTime value) { Assign(member, value); }
void AnyRow::SetByte(std::string_view member, std::uint8_t value) { Assign(member, value); }
void AnyRow::SetSByte(std::string_view member, std::int8_t value) { Assign(member, value); }
void AnyRow::SetInt16(std::string_view member, std::int16_t value) { Assign(member, value); }
void AnyRow::SetUInt16(std::string_view member, std::uint16_t value) { Assign(member, value); }
void AnyRow::SetUInt32(std::string_view member, std::uint32_t value) { Assign(member, value); }
void AnyRow::SetLong(std::string_view member, std::int64_t value) { Assign(member, value); }
void AnyRow::SetDecimal(std::string_view member, Decimal value) { Assign(member, value); }
void AnyRow::SetByteArray(std::string_view member, Bytes value) { Assign(member, std::move(value)); }

}  // namespace SQLite
