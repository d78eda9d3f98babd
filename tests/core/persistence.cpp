#include <gtest/gtest.h>

#include "core/UnitOfWork.h"
#include "data/sqlite/SQLiteConnection.h"

using namespace Tovani::Data;
using Verbs = IDataAccessObjectExtensionMethods;

namespace {

class TestHat : public SQLite::Row<TestHat> {
 public:
  int HatId = 0;
  std::optional<std::string> Name;
  struct Fields : FieldList<&TestHat::HatId, &TestHat::Name> {};
};

struct Persistence : testing::Test {
  std::shared_ptr<SQLite::SQLiteConnection> db = std::make_shared<SQLite::SQLiteConnection>(":memory:");
  std::shared_ptr<TestHat> hat = std::make_shared<TestHat>();

  Persistence() { db->CreateTable<TestHat>(); }
  int Count() { return db->Table<TestHat>().Count(); }
  std::string ErrorOf(const std::function<void()>& action) {
    try {
      action();
    } catch (const std::logic_error& error) {
      return error.what();
    }
    return "";
  }
};

}  // namespace

TEST_F(Persistence, WritesAtOnceAndOnlyWithAConnection) {
  Verbs::Create(hat);
  EXPECT_EQ(Count(), 0);
  Verbs::Connection = db;
  Verbs::Save(hat);  // no such row yet
  Verbs::Create(hat);
  EXPECT_THROW(Verbs::Create(hat), SQLite::SQLiteException);
  hat->Name = "beret";
  Verbs::Save(hat);
  EXPECT_EQ(db->Table<TestHat>().FirstOrDefault()->Name, "beret");
  Verbs::Remove(hat);
  EXPECT_EQ(Count(), 0);
  db.reset();
  EXPECT_FALSE(Verbs::Insert(*hat));
}

TEST_F(Persistence, AUnitOfWorkCollectsChanges) {
  const auto unit = std::make_shared<UnitOfWork>(db);
  unit->MarkNew(hat);
  unit->MarkDeleted(hat);
  unit->Commit();
  EXPECT_EQ(Count(), 0);

  unit->MarkNew(hat);
  unit->MarkDirty(hat);
  EXPECT_EQ(ErrorOf([&] { unit->MarkNew(hat); }), "attempt to create TestHat, already exist");
  unit->Commit();
  EXPECT_EQ(Count(), 1);

  unit->MarkDeleted(hat);
  EXPECT_EQ(ErrorOf([&] { unit->MarkDeleted(hat); }), "attempt to delete TestHat after deleted");
  EXPECT_EQ(ErrorOf([&] { unit->MarkDirty(hat); }), "attempt to update TestHat after deleted");
  EXPECT_EQ(ErrorOf([&] { unit->MarkNew(hat); }), "attempt to re-create TestHat, already removed");
  unit->Commit();
  EXPECT_EQ(Count(), 1);
}
