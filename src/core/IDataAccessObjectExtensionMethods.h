#pragma once
#include <functional>
#include <memory>
#include <string>

namespace SQLite { class ISQLiteConnection; }

namespace Tovani::Data {

class IDataAccessObject;
class IUnitOfWork;

using DataAccessObject = std::shared_ptr<IDataAccessObject>;

// Stores row objects in the one database that is being built. Without a connection nothing is written and nothing raised.
class IDataAccessObjectExtensionMethods {
 public:
  // Neither is kept alive by this class.
  inline static std::weak_ptr<SQLite::ISQLiteConnection> Connection;
  inline static std::weak_ptr<IUnitOfWork> UnitOfWork;

  // At once, or through the unit of work when there is one. A row with a key that is taken throws.
  static void Create(const DataAccessObject& dao);
  static void Save(const DataAccessObject& dao);
  static void Remove(const DataAccessObject& dao);

  // True when a row was changed.
  static bool Insert(const IDataAccessObject& dao);
  static bool Update(const IDataAccessObject& dao);
  static bool Delete(const IDataAccessObject& dao);

  // Tells the handler on the main thread.
  using PropertyChanged = std::function<void(const DataAccessObject& dao, const std::string& propertyName)>;
  static void RaisePropertyChanged(const DataAccessObject& dao, const std::string& propertyName, const PropertyChanged& handler);
};

}  // namespace Tovani::Data
