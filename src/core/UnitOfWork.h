#pragma once
#include <mutex>
#include <set>

#include "core/IDataAccessObjectExtensionMethods.h"

namespace Tovani::Data {

class IUnitOfWork {
 public:
  virtual ~IUnitOfWork() = default;
  virtual void MarkDirty(const DataAccessObject& dao) = 0;
  virtual void MarkNew(const DataAccessObject& dao) = 0;
  virtual void MarkDeleted(const DataAccessObject& dao) = 0;
  virtual void Commit() = 0;
  virtual void Rollback() = 0;
};

// Collects changes of row objects and writes them in one transaction. An object waits for one kind of change at most.
class UnitOfWork : public IUnitOfWork {
 public:
  explicit UnitOfWork(std::weak_ptr<SQLite::ISQLiteConnection> connection) : connection_(std::move(connection)) {}
  void MarkDirty(const DataAccessObject& dao) override;
  void MarkNew(const DataAccessObject& dao) override;
  void MarkDeleted(const DataAccessObject& dao) override;
  void Commit() override;
  void Rollback() override;  // not offered: throws

 private:
  std::mutex mutex_;
  std::weak_ptr<SQLite::ISQLiteConnection> connection_;
  std::set<DataAccessObject> created_, updated_, deleted_;
};

}  // namespace Tovani::Data
