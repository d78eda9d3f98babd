#include "data/sqlite/SQLiteConnection.h"

#include "base/Format.h"
#include "base/Log.h"
#include "base/Require.h"

namespace SQLite {

using Driver = SQLite3Driver::SQLite3_BuiltInDriver;

namespace {

constexpr int BusyMilliseconds = 1000;
constexpr std::size_t MostStatements = 100;

}  // namespace

// A compiled statement, taken out of the idle ones for one run: a query made while this one runs compiles its own.
class SQLiteConnection::Lease {
 public:
  Lease(SQLiteConnection& owner, std::string_view sql) : owner_(owner) {
    if (!owner.db_) throw std::logic_error("Cannot create commands from unopened database");
    if (owner.depth_ > 0 && !Driver::IsInTransaction(owner.db_))  // what follows would stay when the rest is rolled back
      throw SQLiteException(Result::Abort, "An error has ended the transaction");
    auto statement = owner.idle_.find(sql);
    if (statement == owner.idle_.end()) statement = owner.idle_.emplace(sql, Driver::Prepare2(owner.db_, sql)).first;
    node_ = owner.idle_.extract(statement);
  }
  ~Lease() {
    Driver::Reset(Get());
    if (owner_.idle_.size() >= MostStatements) owner_.ForgetStatements();
    if (auto back = owner_.idle_.insert(std::move(node_)); !back.inserted) Driver::Finalize(back.node.mapped());
  }

  sqlite3_stmt* Get() const { return node_.mapped(); }
  void Bind(Arguments args) {
    for (std::size_t i = 0; i < args.size(); ++i) Bind(int(i) + 1, args[i]);
  }
  bool Step() {
    const Result code = Driver::Step(Get());
    if (code != Result::Row && code != Result::Done) Fail(code);
    return code == Result::Row;
  }

 private:
  void Bind(int index, const Value& value) {
    const Result code = std::visit([&]<class T>(const T& plain) {
      if constexpr (std::is_same_v<T, std::monostate>) return Driver::BindNull(Get(), index);
      else if constexpr (std::is_same_v<T, std::int64_t>) return Driver::BindInt64(Get(), index, plain);
      else if constexpr (std::is_same_v<T, double>) return Driver::BindDouble(Get(), index, plain);
      else if constexpr (std::is_same_v<T, std::string>) return Driver::BindText(Get(), index, plain);
      else if constexpr (std::is_same_v<T, Bytes>) return Driver::BindBlob(Get(), index, plain);
      else if (owner_.datesAsTicks_) return Driver::BindInt64(Get(), index, plain.ticks);
      else return Driver::BindText(Get(), index, plain.ToString());
    }, static_cast<const Value::variant&>(value));
    if (code != Result::OK) Fail(code);
  }
  [[noreturn]] void Fail(Result code) const { throw SQLiteException(code, Driver::GetErrmsg(owner_.db_)); }

  SQLiteConnection& owner_;
  Statements::node_type node_;
};

SQLiteConnection::SQLiteConnection(std::string path, int flags, bool storeDateTimeAsTicks)
    : path_(std::move(path)), datesAsTicks_(storeDateTimeAsTicks) {
  const Result code = Driver::Open(path_, db_, flags);
  if (code != Result::OK) {
    Driver::Close(db_);
    throw SQLiteException(code, Format("Could not open database file: {0} ({1})", path_, int(code)));
  }
  Driver::BusyTimeout(db_, BusyMilliseconds);
}

SQLiteConnection::~SQLiteConnection() { Safely("closing a database", [this] { Close(); }); }

void SQLiteConnection::Close() {
  std::lock_guard lock(mutex_);
  if (!db_) return;
  ForgetStatements();
  if (const Result code = Driver::Close(db_); code != Result::OK) throw SQLiteException(code, Driver::GetErrmsg(db_));
  db_ = nullptr;
}

void SQLiteConnection::ForgetStatements() {
  for (const auto& [sql, statement] : idle_) Driver::Finalize(statement);
  idle_.clear();
}

void SQLiteConnection::Read(std::string_view sql, Arguments args, const Visitor& visit) {
  std::lock_guard lock(mutex_);
  Lease statement(*this, sql);
  statement.Bind(args);
  while (statement.Step()) visit(ResultRow(statement.Get(), datesAsTicks_));
}

int SQLiteConnection::Run(std::string_view sql, Arguments args) {
  std::lock_guard lock(mutex_);
  Lease statement(*this, sql);
  statement.Bind(args);
  const std::int64_t before = Driver::Changes(db_);
  while (statement.Step()) {}
  return int(Driver::Changes(db_) - before);
}

bool SQLiteConnection::IsInTransaction() {
  std::lock_guard lock(mutex_);
  return depth_ > 0;
}

void SQLiteConnection::BeginTransaction() {
  std::unique_lock lock(mutex_);
  Execute("savepoint step" + std::to_string(depth_ + 1));
  ++depth_;
  lock.release();  // until the transaction ends
}

void SQLiteConnection::Commit() {
  Require(depth_ > 0, "a commit needs a transaction");
  try {
    Execute("release step" + std::to_string(depth_));
  } catch (...) {
    Rollback();
    throw;
  }
  --depth_;
  mutex_.unlock();
}

void SQLiteConnection::Rollback() {
  Require(depth_ > 0, "a rollback needs a transaction");
  const std::string name = "step" + std::to_string(depth_);
  try {
    Execute("rollback to " + name);
    Execute("release " + name);
  } catch (const std::exception& error) {
    LogWarning("The database had rolled back already: " + std::string(error.what()));  // a full disk does that
  }
  --depth_;
  mutex_.unlock();
}

}  // namespace SQLite
