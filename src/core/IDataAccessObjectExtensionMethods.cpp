#include "core/IDataAccessObjectExtensionMethods.h"

#include "core/UnitOfWork.h"
#include "core/threading/UIThreadDispatcher.h"
#include "data/sqlite/ISQLiteConnection.h"

namespace Tovani::Data {

using Self = IDataAccessObjectExtensionMethods;

void Self::Create(const DataAccessObject& dao) {
  const auto unit = UnitOfWork.lock();
  if (!unit) return void(Insert(*dao));
  unit->MarkNew(dao);
  unit->Commit();
}

void Self::Save(const DataAccessObject& dao) {
  if (const auto unit = UnitOfWork.lock()) unit->MarkDirty(dao);
  else Update(*dao);
}

void Self::Remove(const DataAccessObject& dao) {
  if (const auto unit = UnitOfWork.lock()) unit->MarkDeleted(dao);
  else Delete(*dao);
}

bool Self::Insert(const IDataAccessObject& dao) {
  const auto connection = Connection.lock();
  return connection && connection->Insert(dao) > 0;
}
bool Self::Update(const IDataAccessObject& dao) {
  const auto connection = Connection.lock();
  return connection && connection->Update(dao) > 0;
}
bool Self::Delete(const IDataAccessObject& dao) {
  const auto connection = Connection.lock();
  return connection && connection->Delete(dao) > 0;
}

void Self::RaisePropertyChanged(const DataAccessObject& dao, const std::string& propertyName, const PropertyChanged& handler) {
  if (handler) UIThreadDispatcher::Instance().InvokeOrEnqueueOnMainThread([=] { handler(dao, propertyName); });
}

}  // namespace Tovani::Data
