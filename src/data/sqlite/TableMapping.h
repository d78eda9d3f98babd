#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "base/Fields.h"
#include "data/sqlite/IDataSetter.h"

namespace SQLite {

// How members of one type are read and written: once for each type, not for each column.
struct MemberKind {
  const void* Stored;                              // tells stored types apart
  void (*Write)(void* member, void* value);        // takes the value's content
  Value (*Read)(const void* member);
};

struct ColumnMapping {
  std::string_view Member;
  std::string_view Name;
  std::string_view Type;  // as the table declares it
  bool IsIndexed = false, IsKey = false;
  void (*Fill)(IDataSetter& row, std::string_view member, const Cell& cell) = nullptr;
  void* (*At)(Tovani::Data::IDataAccessObject& row) = nullptr;  // the member
  const MemberKind* Kind = nullptr;
  Value Read(const Tovani::Data::IDataAccessObject& row) const { return Kind->Read(At(const_cast<Tovani::Data::IDataAccessObject&>(row))); }
};

// How a row class is stored: what its field list says, in the form that statements are made from.
struct TableMapping {
  std::string_view ClassName;
  std::string Table;
  std::vector<ColumnMapping> Columns;
  std::size_t Key = 0;  // the primary key's place among the columns
  bool IsAutoIncrement = false;

  void Add(const ColumnMapping& column);
  const ColumnMapping& PrimaryKey() const { return Columns[Key]; }
};

namespace mapping {

template <class T> struct StoredAs { using Type = T; };
template <class T> struct StoredAs<std::optional<T>> { using Type = T; };
template <class T> requires std::is_enum_v<T> struct StoredAs<T> { using Type = std::int32_t; };
template <class T> using Stored = typename StoredAs<T>::Type;

// Calls the operation for the member's type.
template <class T>
void Fill(IDataSetter& row, std::string_view member, const Cell& cell) {
  const auto call = [&](auto operation) { (row.*operation)(member, cell.As<T>()); };
  if constexpr (std::is_same_v<T, std::int32_t>) call(&IDataSetter::SetInt);
  else if constexpr (std::is_same_v<T, float>) call(&IDataSetter::SetFloat);
  else if constexpr (std::is_same_v<T, double>) call(&IDataSetter::SetDouble);
  else if constexpr (std::is_same_v<T, bool>) call(&IDataSetter::SetBool);
  else if constexpr (std::is_same_v<T, std::string>) row.SetString(member, cell.Text());
  else if constexpr (std::is_same_v<T, std::uint8_t>) call(&IDataSetter::SetByte);
  else if constexpr (std::is_same_v<T, std::int8_t>) call(&IDataSetter::SetSByte);
  else if constexpr (std::is_same_v<T, std::int16_t>) call(&IDataSetter::SetInt16);
  else if constexpr (std::is_same_v<T, std::uint16_t>) call(&IDataSetter::SetUInt16);
  else if constexpr (std::is_same_v<T, std::uint32_t>) call(&IDataSetter::SetUInt32);
  else if constexpr (std::is_same_v<T, std::int64_t>) call(&IDataSetter::SetLong);
  else if constexpr (std::is_same_v<T, Decimal>) call(&IDataSetter::SetDecimal);
  else if constexpr (std::is_same_v<T, Bytes>) call(&IDataSetter::SetByteArray);
  else if (const auto time = cell.Date()) row.SetDateTime(member, *time);
}

template <class T> inline constexpr char TypeMark = 0;

template <class Target>
inline constexpr MemberKind KindOf{
    &TypeMark<Stored<Target>>,
    [](void* member, void* value) {
      Target& target = *static_cast<Target*>(member);
      if constexpr (std::is_same_v<Target, std::string>) target = std::move(*static_cast<std::optional<std::string>*>(value)).value_or("");
      else if constexpr (std::is_same_v<Target, std::optional<std::string>>)
        target = std::move(*static_cast<std::optional<std::string>*>(value));
      else target = static_cast<Target>(std::move(*static_cast<Stored<Target>*>(value)));
    },
    [](const void* member) { return Value(*static_cast<const Target*>(member)); }};

template <class T>
constexpr std::string_view SqlType() {
  if constexpr (std::is_integral_v<T>) return "integer";
  else if constexpr (std::is_floating_point_v<T> || std::is_same_v<T, Decimal>) return "real";
  else if constexpr (std::is_same_v<T, std::string>) return "text";
  else if constexpr (std::is_same_v<T, DateTime>) return "datetime";
  else return "blob";
}

template <class List>
constexpr bool Lists(std::string_view member) {
  bool found = false;
  List::ForEach([&](auto field) { found |= field.Name == member; });
  return found;
}

template <class Row>
std::string TableName() {
  if constexpr (requires { std::string_view(Row::TableName); }) return std::string(Row::TableName);
  else {
    constexpr std::string_view name = NameOfType<Row>();
    constexpr fields::Snake<2 * name.size()> snake(name);
    return {snake.chars.data(), snake.size};
  }
}

template <class Row, class Field>
constexpr ColumnMapping ColumnOf() {
  using Type = Stored<typename Field::Type>;
  ColumnMapping column{Field::Name, Field::Column(), SqlType<Type>()};
  column.Fill = &Fill<Type>;
  column.Kind = &KindOf<typename Field::Type>;
  column.At = [](Tovani::Data::IDataAccessObject& row) -> void* { return &(static_cast<Row&>(row).*Field::Pointer); };
  if constexpr (requires { typename Row::Indexed; }) column.IsIndexed = Lists<typename Row::Indexed>(Field::Name);
  if constexpr (requires { typename Row::PrimaryKey; }) column.IsKey = Lists<typename Row::PrimaryKey>(Field::Name);
  return column;
}
template <class Row, class Field> inline constexpr ColumnMapping Column = ColumnOf<Row, Field>();

template <class Row>
TableMapping Make() {
  TableMapping table{NameOfType<Row>(), TableName<Row>()};
  Row::Fields::ForEach([&]<class Field>(Field) { table.Add(Column<Row, Field>); });
  if constexpr (requires { Row::AutoIncrement; }) table.IsAutoIncrement = Row::AutoIncrement;
  return table;
}

}  // namespace mapping

template <class Row>
const TableMapping& MappingOf() {
  static const TableMapping mapping = mapping::Make<Row>();
  return mapping;
}

}  // namespace SQLite
