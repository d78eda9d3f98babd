#pragma once
#include "base/Format.h"
#include "data/sqlite/ISQLiteConnection.h"

// Rows by one of their columns:  FirstBy<&Brand::BrandId>(connection, 12)

namespace lookup {
template <class Row, class Member> Row RowOf(Member Row::*);
template <auto Column> using Row = decltype(RowOf(Column));
}

template <auto Column>
auto FirstBy(SQLite::ISQLiteConnection& connection, SQLite::Value value) {
  return connection.Table<lookup::Row<Column>>().template Where<Column>(std::move(value)).FirstOrDefault();
}

template <auto Column>
auto ListBy(SQLite::ISQLiteConnection& connection, SQLite::Value value) {
  return connection.Table<lookup::Row<Column>>().template Where<Column>(std::move(value)).ToList();
}

std::string IdList(const std::vector<int>& ids);  // "12,7"

// The ids among the texts; what is no number finds nothing.
std::vector<int> Numbers(const std::vector<std::string>& texts);
std::vector<int> NumbersIn(std::string_view list);  // "12 ,7"

template <auto Column>
auto ListAmong(SQLite::ISQLiteConnection& connection, const std::vector<int>& ids) {
  using Row = lookup::Row<Column>;
  if (ids.empty()) return std::vector<std::shared_ptr<Row>>();
  return connection.Query<Row>(Format("Select * from {0} where {1} in ({2})", SQLite::MappingOf<Row>().Table,
                                      fields::Field<Column>::Column(), IdList(ids)));
}
