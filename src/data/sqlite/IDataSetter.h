#pragma once
#include "data/sqlite/Value.h"

namespace SQLite {

struct TableMapping;

// Takes the values of a result row, one call for each column. The name is the member's ("AnimationId"), never the column's.
class IDataSetter {
 public:
  virtual ~IDataSetter() = default;
  virtual void SetInt(std::string_view member, std::int32_t value) = 0;
  virtual void SetFloat(std::string_view member, float value) = 0;
  virtual void SetDouble(std::string_view member, double value) = 0;
  virtual void SetBool(std::string_view member, bool value) = 0;
  virtual void SetString(std::string_view member, std::optional<std::string> value) = 0;
  virtual void SetDateTime(std::string_view member, DateTime value) = 0;
  virtual void SetByte(std::string_view member, std::uint8_t value) = 0;
  virtual void SetSByte(std::string_view member, std::int8_t value) = 0;
  virtual void SetInt16(std::string_view member, std::int16_t value) = 0;
  virtual void SetUInt16(std::string_view member, std::uint16_t value) = 0;
  virtual void SetUInt32(std::string_view member, std::uint32_t value) = 0;
  virtual void SetLong(std::string_view member, std::int64_t value) = 0;
  virtual void SetDecimal(std::string_view member, Decimal value) = 0;
  virtual void SetByteArray(std::string_view member, Bytes value) = 0;
};

}  // namespace SQLite

namespace Tovani::Data {

// An object that a table can store.
class IDataAccessObject {
 public:
  virtual ~IDataAccessObject() = default;
  virtual const SQLite::TableMapping& Mapping() const = 0;
};

}  // namespace Tovani::Data
