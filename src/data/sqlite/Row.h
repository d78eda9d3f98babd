#pragma once
#include <stdexcept>

#include "data/sqlite/TableMapping.h"

namespace SQLite {

class AnyRow : public Tovani::Data::IDataAccessObject, public IDataSetter {
 public:
  void SetInt(std::string_view member, std::int32_t value) override;
  void SetFloat(std::string_view member, float value) override;
  void SetDouble(std::string_view member, double value) override;
  void SetBool(std::string_view member, bool value) override;
  void SetString(std::string_view member, std::optional<std::string> value) override;
  void SetDateTime(std::string_view member, DateTime value) override;
  void SetByte(std::string_view member, std::uint8_t value) override;
  void SetSByte(std::string_view member, std::int8_t value) override;
  void SetInt16(std::string_view member, std::int16_t value) override;
  void SetUInt16(std::string_view member, std::uint16_t value) override;
  void SetUInt32(std::string_view member, std::uint32_t value) override;
  void SetLong(std::string_view member, std::int64_t value) override;
  void SetDecimal(std::string_view member, Decimal value) override;
  void SetByteArray(std::string_view member, Bytes value) override;

 protected:
  // False, with nothing changed, when no member of the value's type has that name.
  template <class Value>
  bool Assign(std::string_view member, Value value) {
    const ColumnMapping* column = Find(member, &mapping::TypeMark<mapping::Stored<Value>>);
    if (column) column->Kind->Write(column->At(*this), &value);
    return column;
  }

 private:
  const ColumnMapping* Find(std::string_view member, const void* stored) const;
};

// A row of a database table. Its class lists what is stored; the rest follows from the list:
//
//   class Brand : public SQLite::Row<Brand> {
//    public:
//     std::optional<std::string> DisplayName;                                    // column display_name; NULL is none
//     int BrandId = 0;
//     struct Fields : FieldList<&Brand::DisplayName, &Brand::BrandId> {};        // in the order of the table's columns
//     struct PrimaryKey : FieldList<&Brand::BrandId> {};                         // unless it is the first one
//     struct Indexed : FieldList<&Brand::DisplayName> {};                        // if any
//     static constexpr std::string_view TableName = "brand";                     // unless it follows from the class's name
//     static constexpr bool AutoIncrement = true;                                // if SQLite numbers the rows
//   };
//
// A text member that is a plain std::string reads NULL as empty. A row with a rule of its own overrides the operation.
template <class Self>
class Row : public AnyRow {
 public:
  const TableMapping& Mapping() const override { return MappingOf<Self>(); }
};

// A row that refuses names it doesn't know, where the others pass them over.
template <class Self>
class StrictRow : public Row<Self> {
 public:
  void SetInt(std::string_view member, std::int32_t value) override { Expect(member, this->Assign(member, value)); }
  void SetFloat(std::string_view member, float value) override { Expect(member, this->Assign(member, value)); }
  void SetDouble(std::string_view member, double value) override { Expect(member, this->Assign(member, value)); }
  void SetBool(std::string_view member, bool value) override { Expect(member, this->Assign(member, value)); }
  void SetString(std::string_view member, std::optional<std::string> value) override {
    Expect(member, this->Assign(member, std::move(value)));
  }

 private:
  static void Expect(std::string_view member, bool found) {
    if (!found) throw std::logic_error("columnName " + std::string(member) + " not defined in setter");
  }
};

}  // namespace SQLite
