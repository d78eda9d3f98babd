#include "core/UnitOfWork.h"

#include <stdexcept>

#include "base/Format.h"
#include "data/sqlite/ISQLiteConnection.h"

namespace Tovani::Data {

namespace {

[[noreturn]] void Refuse(std::string_view text, const DataAccessObject& dao) {
  throw std::logic_error(Format(text, dao->Mapping().ClassName));
}

}  // namespace

void UnitOfWork::MarkNew(const DataAccessObject& dao) {
  std::lock_guard lock(mutex_);
  if (created_.contains(dao) || updated_.contains(dao)) Refuse("attempt to create {0}, already exist", dao);
  if (deleted_.erase(dao)) Refuse("attempt to re-create {0}, already removed", dao);
  created_.insert(dao);
}

void UnitOfWork::MarkDirty(const DataAccessObject& dao) {
  std::lock_guard lock(mutex_);
  if (deleted_.contains(dao)) Refuse("attempt to update {0} after deleted", dao);
  if (!created_.contains(dao)) updated_.insert(dao);
}

void UnitOfWork::MarkDeleted(const DataAccessObject& dao) {
  std::lock_guard lock(mutex_);
  if (deleted_.contains(dao)) Refuse("attempt to delete {0} after deleted", dao);
  if (created_.erase(dao)) return;  // it never reached the database
  updated_.erase(dao);
  deleted_.insert(dao);
}

void UnitOfWork::Commit() {
  std::lock_guard lock(mutex_);
  const auto connection = connection_.lock();
  if (!connection || (created_.empty() && updated_.empty() && deleted_.empty())) return;
  connection->RunInTransaction([&] {
    for (const auto& dao : created_) connection->Insert(*dao);
    for (const auto& dao : updated_) connection->Update(*dao);
    for (const auto& dao : deleted_) connection->Delete(*dao);
  });
  created_.clear();
  updated_.clear();
  deleted_.clear();
}

void UnitOfWork::Rollback() { throw std::logic_error("not implemented"); }

}  // namespace Tovani::Data
