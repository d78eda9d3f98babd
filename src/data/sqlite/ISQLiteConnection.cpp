#include "data/sqlite/ISQLiteConnection.h"

#include <algorithm>

#include "base/Format.h"

namespace SQLite {

using Driver = SQLite3Driver::SQLite3_BuiltInDriver;
using Tovani::Data::IDataAccessObject;

namespace {

std::string Quoted(std::string_view name) { return "\"" + std::string(name) + "\""; }

void Append(std::string& list, std::string_view separator, std::string_view item) {
  if (!list.empty()) list += separator;
  list += item;
}

std::string Declaration(const TableMapping& table, const ColumnMapping& column) {
  std::string text = Quoted(column.Name) + " " + std::string(column.Type);
  if (&column == &table.PrimaryKey()) text += table.IsAutoIncrement ? " primary key autoincrement" : " primary key not null";
  return text;
}

}  // namespace

int ResultRow::Size() const { return Driver::ColumnCount(statement_); }
std::string_view ResultRow::Name(int column) const { return Driver::ColumnName(statement_, column); }

void RowFiller::Fill(const ResultRow& result, IDataSetter& row) {
  for (int i = int(columns_.size()); i < result.Size(); ++i) {
    const auto column = std::ranges::find(mapping_.Columns, result.Name(i), &ColumnMapping::Name);
    columns_.push_back(column == mapping_.Columns.end() ? nullptr : &*column);
  }
  for (std::size_t i = 0; i < columns_.size(); ++i)
    if (const ColumnMapping* column = columns_[i]) column->Fill(row, column->Member, result[int(i)]);
}

void ISQLiteConnection::ReadRows(const TableMapping& mapping, std::string_view sql, Arguments args, IDataSetter& (*add)(void* all),
                                 void* all) {
  RowFiller filler(mapping);
  Read(sql, args, [&](const ResultRow& result) { filler.Fill(result, add(all)); });
}

int AnyTableQuery::Count() const { return connection_.ExecuteScalar<int>(Select("count(*)"), values_); }
void AnyTableQuery::Filter(std::string_view member, Value value) {
  for (const ColumnMapping& column : table_.Columns)
    if (column.Member == member) filter_ = " where \"" + std::string(column.Name) + "\" = ?";
  values_ = {std::move(value)};
}
std::string AnyTableQuery::Select(std::string_view what, std::string_view end) const {
  return "select " + std::string(what) + " from \"" + table_.Table + "\"" + filter_ + std::string(end);
}

std::vector<std::vector<Value>> ISQLiteConnection::ReadCells(std::string_view sql, Arguments args) {
  std::vector<std::vector<Value>> rows;
  Read(sql, args, [&](const ResultRow& row) {
    auto& cells = rows.emplace_back();
    for (int i = 0; i < row.Size(); ++i) cells.push_back(row[i].Any());
  });
  return rows;
}

void ISQLiteConnection::CreateTable(const TableMapping& table) {
  std::string columns;
  for (const ColumnMapping& column : table.Columns) Append(columns, ", ", Declaration(table, column));
  Execute("create table if not exists " + Quoted(table.Table) + "(" + columns + ")");
  for (const ColumnMapping& column : table.Columns)
    if (column.IsIndexed)
      Execute("create index if not exists " + Quoted(table.Table + "_" + std::string(column.Name)) + " on " + Quoted(table.Table) + "(" +
              Quoted(column.Name) + ")");
}

int ISQLiteConnection::Insert(const IDataAccessObject& row, std::string_view extra) {
  const TableMapping& table = row.Mapping();
  std::string columns, places;
  std::vector<Value> values;
  for (const ColumnMapping& column : table.Columns) {
    if (table.IsAutoIncrement && &column == &table.PrimaryKey()) continue;
    Append(columns, ",", Quoted(column.Name));
    Append(places, ",", "?");
    values.push_back(column.Read(row));
  }
  return Run(Format("insert {3} into \"{0}\"({1}) values ({2})", table.Table, columns, places, extra), values);
}

int ISQLiteConnection::Update(const IDataAccessObject& row) {
  const TableMapping& table = row.Mapping();
  std::string changes;
  std::vector<Value> values;
  for (const ColumnMapping& column : table.Columns) {
    if (&column == &table.PrimaryKey()) continue;
    Append(changes, ",", Quoted(column.Name) + " = ?");
    values.push_back(column.Read(row));
  }
  values.push_back(table.PrimaryKey().Read(row));
  return Run(Format("update \"{0}\" set {1} where \"{2}\" = ?", table.Table, changes, table.PrimaryKey().Name), values);
}

int ISQLiteConnection::Delete(const IDataAccessObject& row) {
  const TableMapping& table = row.Mapping();
  return Execute(Format("delete from \"{0}\" where \"{1}\" = ?", table.Table, table.PrimaryKey().Name), table.PrimaryKey().Read(row));
}

void ISQLiteConnection::RunInTransaction(const std::function<void()>& action) {
  Transaction transaction(*this);
  action();
  transaction.Commit();
}

}  // namespace SQLite
