#pragma once
#include <stdexcept>

#include "data/sqlite/TableMapping.h"

namespace SQLite {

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
class Row : public Tovani::Data::IDataAccessObject, public IDataSetter {
 public:
  const TableMapping& Mapping() const override { return MappingOf<Self>(); }

  void SetInt(std::string_view member, std::int32_t value) override { Assign(member, value); }
  void SetFloat(std::string_view member, float value) override { Assign(member, value); }
  void SetDouble(std::string_view member, double value) override { Assign(member, value); }
  void SetBool(std::string_view member, bool value) override { Assign(member, value); }
  void SetString(std::string_view member, std::optional<std::string> value) override { Assign(member, std::move(value)); }
  void SetDateTime(std::string_view member, DateTime value) override { Assign(member, value); }
  void SetByte(std::string_view member, std::uint8_t value) override { Assign(member, value); }
  void SetSByte(std::string_view member, std::int8_t value) override { Assign(member, value); }
  void SetInt16(std::string_view member, std::int16_t value) override { Assign(member, value); }
  void SetUInt16(std::string_view member, std::uint16_t value) override { Assign(member, value); }
  void SetUInt32(std::string_view member, std::uint32_t value) override { Assign(member, value); }
  void SetLong(std::string_view member, std::int64_t value) override { Assign(member, value); }
  void SetDecimal(std::string_view member, Decimal value) override { Assign(member, value); }
  void SetByteArray(std::string_view member, Bytes value) override { Assign(member, std::move(value)); }

 protected:
  // False, with nothing changed, when no member of the value's type has that name.
  template <class Value>
  bool Assign(std::string_view member, Value value) {
    bool found = false;
    Self::Fields::ForEach(static_cast<Self&>(*this), [&]<class Target>(auto field, Target& target) {
      if constexpr (std::is_same_v<mapping::Stored<Target>, mapping::Stored<Value>>) {
        if (field.Name != member) return;
        found = true;
        if constexpr (std::is_same_v<Target, std::string>) target = std::move(value).value_or("");
        else target = static_cast<Target>(std::move(value));
      }
    });
    return found;
  }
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
