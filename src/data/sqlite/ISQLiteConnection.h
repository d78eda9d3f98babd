#pragma once
#include <array>
#include <functional>
#include <memory>
#include <span>

#include "data/sqlite/Driver.h"
#include "data/sqlite/Row.h"

namespace SQLite {

template <class Row> class TableQuery;

template <class Row>
std::shared_ptr<Row> FirstOrDefault(const std::vector<std::shared_ptr<Row>>& rows) { return rows.empty() ? nullptr : rows.front(); }

// The result row that a running query stands on.
class ResultRow {
 public:
  ResultRow(sqlite3_stmt* statement, bool datesAsTicks) : statement_(statement), datesAsTicks_(datesAsTicks) {}
  int Size() const;
  std::string_view Name(int column) const;
  Cell operator[](int column) const { return {statement_, column, datesAsTicks_}; }

 private:
  sqlite3_stmt* statement_;
  bool datesAsTicks_;
};

// Pairs the columns of a result with the members of a row class, once for each query.
class RowFiller {
 public:
  explicit RowFiller(const TableMapping& mapping) : mapping_(mapping) {}
  void Fill(const ResultRow& result, IDataSetter& row);

 private:
  const TableMapping& mapping_;
  std::vector<const ColumnMapping*> columns_;  // none for a column that the class doesn't store
};

// One open database file, for use from any thread: a call holds the file until it is done, a transaction until it ends.
// Values go into the "?" of a statement, never into its text:
//   connection->Query<Brand>("select * from brand where brand_id = ?", id)
// Failures throw SQLiteException.
class ISQLiteConnection {
 public:
  using Arguments = std::span<const Value>;
  using Visitor = std::function<void(const ResultRow& row)>;

  virtual ~ISQLiteConnection() = default;
  virtual const std::string& DatabasePath() const = 0;
  virtual bool StoreDateTimeAsTicks() const = 0;
  virtual void Close() = 0;

  // New row objects in the order in which SQLite returns the rows.
  template <class Row, class... Args>
  std::vector<std::shared_ptr<Row>> Query(std::string_view sql, const Args&... args) {
    std::vector<std::shared_ptr<Row>> rows;
    ReadRows(MappingOf<Row>(), sql, Pack(args...), [](void* all) -> IDataSetter& {
      return *static_cast<std::vector<std::shared_ptr<Row>>*>(all)->emplace_back(std::make_shared<Row>());
    }, &rows);
    return rows;
  }
  // Hands over each row as it is read; what came before an error has been handed over.
  template <class Row, class Receiver, class... Args>
  void DeferredQuery(Receiver&& receive, std::string_view sql, const Args&... args) {
    RowFiller filler(MappingOf<Row>());
    Read(sql, Pack(args...), [&](const ResultRow& result) {
      auto row = std::make_shared<Row>();
      filler.Fill(result, *row);
      receive(std::move(row));
    });
  }
  // Without a row class: the cells of each row.
  template <class... Args>
  std::vector<std::vector<Value>> Query(std::string_view sql, const Args&... args) { return ReadCells(sql, Pack(args...)); }

  template <class... Args>
  int Execute(std::string_view sql, const Args&... args) { return Run(sql, Pack(args...)); }  // the number of rows changed

  // The first cell of the first row; 0 or none when there is no row.
  template <class T, class... Args>
  T ExecuteScalar(std::string_view sql, const Args&... args) {
    std::optional<T> scalar;
    Read(sql, Pack(args...), [&](const ResultRow& row) { if (!scalar) scalar = row[0].As<T>(); });
    return std::move(scalar).value_or(T{});
  }

  template <class Row> TableQuery<Row> Table() { return TableQuery<Row>(*this); }
  template <class Row> void CreateTable() { CreateTable(MappingOf<Row>()); }
  template <class Row> void DropTable() { Execute("drop table if exists \"" + MappingOf<Row>().Table + "\""); }

  // Each returns the number of rows changed. The row is found by its primary key; extra is for "OR REPLACE".
  int Insert(const Tovani::Data::IDataAccessObject& row, std::string_view extra = "");
  int Update(const Tovani::Data::IDataAccessObject& row);
  int Delete(const Tovani::Data::IDataAccessObject& row);

  // Ended by the thread that began it; other threads wait meanwhile. Inside another one it can be rolled back alone.
  // A commit that fails has rolled back. Prefer Transaction and RunInTransaction, which can't be left open.
  virtual void BeginTransaction() = 0;
  virtual void Commit() = 0;
  virtual void Rollback() = 0;
  void RunInTransaction(const std::function<void()>& action);

 protected:
  virtual void Read(std::string_view sql, Arguments args, const Visitor& visit) = 0;
  virtual int Run(std::string_view sql, Arguments args) = 0;

 private:
  template <class Row> friend class TableQuery;
  template <class... Args>
  static std::array<Value, sizeof...(Args)> Pack(const Args&... args) { return {Value(args)...}; }
  static const std::vector<Value>& Pack(const std::vector<Value>& args) { return args; }

  void ReadRows(const TableMapping& mapping, std::string_view sql, Arguments args, IDataSetter& (*add)(void* all), void* all);
  std::vector<std::vector<Value>> ReadCells(std::string_view sql, Arguments args);
  void CreateTable(const TableMapping& mapping);
};

// Rolled back when it is left without Commit().
class Transaction {
 public:
  explicit Transaction(ISQLiteConnection& connection) : connection_(&connection) { connection.BeginTransaction(); }
  Transaction(const Transaction&) = delete;
  Transaction& operator=(const Transaction&) = delete;
  ~Transaction() { if (connection_) connection_->Rollback(); }
  void Commit() { std::exchange(connection_, nullptr)->Commit(); }

 private:
  ISQLiteConnection* connection_;
};

// The rows of a class's table, all or those with one value:  connection.Table<Brand>().Where<&Brand::Order>(3).ToList()
class AnyTableQuery {
 public:
  AnyTableQuery(ISQLiteConnection& connection, const TableMapping& table) : connection_(connection), table_(table) {}
  int Count() const;

 protected:
  void Filter(std::string_view member, Value value);
  std::string Select(std::string_view what, std::string_view end = "") const;
  ISQLiteConnection& connection_;
  const TableMapping& table_;
  std::string filter_;
  std::vector<Value> values_;
};

template <class Row>
class TableQuery : public AnyTableQuery {
 public:
  explicit TableQuery(ISQLiteConnection& connection) : AnyTableQuery(connection, MappingOf<Row>()) {}
  template <auto Member>
  TableQuery Where(Value value) const {
    TableQuery query = *this;
    query.Filter(NameOf<Member>(), std::move(value));
    return query;
  }
  std::vector<std::shared_ptr<Row>> ToList() const { return connection_.Query<Row>(Select("*"), values_); }
  std::shared_ptr<Row> FirstOrDefault() const { return SQLite::FirstOrDefault(connection_.Query<Row>(Select("*", " limit 1"), values_)); }
};

}  // namespace SQLite
