#include <gmock/gmock.h>

#include <atomic>
#include <thread>

#include "base/Log.h"
#include "data/DatabaseConnection.h"
#include "data/DbLogExtensions.h"
#include "data/sqlite/ReadUntil.h"
#include "data/sqlite/SQLiteConnection.h"

using namespace SQLite;
using testing::ElementsAre;

namespace {

enum class Fabric { Silk = 3 };

class TestDress : public Row<TestDress> {
 public:
  std::optional<std::string> Title;
  int DressId = 0;
  float Price = 0;
  bool IsNew = false;
  std::string Note = "unread";
  DateTime Released;
  std::int64_t Views = 0;
  Decimal Rate;
  Bytes Picture;
  ::Fabric Fabric{};
  int Scratch = 0;
  struct Fields : FieldList<&TestDress::Title, &TestDress::DressId, &TestDress::Price, &TestDress::IsNew, &TestDress::Note,
                            &TestDress::Released, &TestDress::Views, &TestDress::Rate, &TestDress::Picture,
                            Column<"cloth">(&TestDress::Fabric)> {};
  struct PrimaryKey : FieldList<&TestDress::DressId> {};
  struct Indexed : FieldList<&TestDress::Title> {};
};

class TestTicket : public StrictRow<TestTicket> {
 public:
  static constexpr std::string_view TableName = "tickets";
  static constexpr bool AutoIncrement = true;
  int TicketId = 0;
  std::optional<std::string> Label;
  struct Fields : FieldList<&TestTicket::TicketId, &TestTicket::Label> {};
};

struct Database : testing::Test {
  SQLiteConnection db{":memory:"};

  Database() {
    db.CreateTable<TestDress>();
    db.CreateTable<TestTicket>();
  }
  void AddDress(int id, const char* title) {
    TestDress dress;
    dress.DressId = id;
    dress.Title = title;
    db.Insert(dress);
  }
  int Count() { return db.Table<TestDress>().Count(); }
};

Result CodeOf(const std::function<void()>& action) {
  try {
    action();
  } catch (const SQLiteException& error) {
    return error.Result;
  }
  return Result::OK;
}

}  // namespace

TEST_F(Database, KeepsEveryKindOfMember) {
  for (const bool ticks : {false, true}) {
    SQLiteConnection file(":memory:", DefaultFlags, ticks);
    file.CreateTable<TestDress>();
    TestDress dress;
    dress.Title = "Ba'l \"gown\" 舞會";
    dress.DressId = 7;
    dress.Price = 0.1f;
    dress.IsNew = true;
    dress.Released = DateTime::Of(2026, 3, 9, 17, 5, 9);
    dress.Views = 5'000'000'000;
    dress.Rate = *Decimal::Parse("1.15");
    dress.Picture = {0, 255, 7};
    dress.Fabric = Fabric::Silk;
    EXPECT_EQ(file.Insert(dress), 1);
    const auto read = file.Table<TestDress>().Where<&TestDress::Title>(dress.Title).FirstOrDefault();
    ASSERT_TRUE(read);
    TestDress::Fields::ForEach(dress, [&](auto field, const auto& value) {
      EXPECT_TRUE((*read).*field.Pointer == value) << field.Name;
    });
  }
}

TEST_F(Database, ReadsOddCellsByTheRulesOfRows) {
  db.Execute("insert into test_dress(dress_id, is_new, released) values (1, 2, 'some day')");
  const auto dress = db.Query<TestDress>("select *, 5 as unknown, 9 as Scratch from test_dress").at(0);
  EXPECT_FALSE(dress->IsNew);  // only 1 is true
  EXPECT_FALSE(dress->Title);
  EXPECT_EQ(dress->Note, "");
  EXPECT_EQ(dress->Price, 0);
  EXPECT_EQ(dress->Released, DateTime::Min());
  EXPECT_EQ(dress->Scratch, 0);
  EXPECT_EQ(db.Query<TestDress>("select dress_id from test_dress").at(0)->Note, "unread");
}

TEST(Row, IsSetByMemberNamesOfTheRightType) {
  TestDress dress;
  dress.SetInt("dress_id", 5);
  dress.SetString("DressId", "5");
  dress.SetInt("Price", 5);
  EXPECT_EQ(dress.DressId + int(dress.Price), 0);
  dress.SetInt("DressId", 5);
  EXPECT_EQ(dress.DressId, 5);

  TestTicket strict;
  strict.SetString("Label", "x");
  strict.SetDateTime("Label", {});
  EXPECT_THROW(strict.SetString("label", "x"), std::logic_error);
  EXPECT_THROW(strict.SetFloat("TicketId", 1), std::logic_error);
}

TEST_F(Database, ChangesRowsByTheirPrimaryKey) {
  AddDress(1, "one");
  AddDress(2, "two");
  TestDress dress;
  dress.DressId = 2;
  dress.Title = "'; drop table test_dress; --";
  EXPECT_EQ(CodeOf([&] { db.Insert(dress); }), Result::Constraint);
  EXPECT_EQ(db.Update(dress), 1);
  EXPECT_EQ(db.Query<TestDress>("select * from test_dress where dress_id = ?", 2).at(0)->Title, dress.Title);
  EXPECT_EQ(db.Insert(dress, "or replace"), 1);
  EXPECT_EQ(db.Delete(dress), 1);
  EXPECT_EQ(db.Update(dress), 0);
  EXPECT_EQ(Count(), 1);
  EXPECT_EQ(db.Execute("create table other(x)"), 0);

  TestTicket ticket;
  db.Insert(ticket);
  db.Insert(ticket);
  EXPECT_EQ(db.Table<TestTicket>().ToList().at(1)->TicketId, 2);
  db.DropTable<TestTicket>();
  EXPECT_EQ(CodeOf([&] { db.Insert(ticket); }), Result::Error);
}

TEST_F(Database, AnswersWithoutARowClass) {
  const auto rows = db.Query("select 1, 2.5, 'x', null, x'07'");
  EXPECT_THAT(rows.at(0), ElementsAre(Value(1), Value(2.5), Value("x"), Value(), Value(Bytes{7})));
  EXPECT_EQ(db.ExecuteScalar<std::string>("select ? || ?", "a", std::vector<Value>{"b"}.at(0)), "ab");
  EXPECT_EQ(db.ExecuteScalar<int>("select 1 where 0"), 0);
  EXPECT_EQ(db.ExecuteScalar<int>("select ? + ?", std::vector<Value>{2, 3}), 5);
}

TEST_F(Database, RollsBackOnEveryWayOut) {
  EXPECT_THROW(db.RunInTransaction([&] {
    AddDress(1, "lost");
    throw std::runtime_error("stop");
  }), std::runtime_error);
  EXPECT_EQ(Count(), 0);

  db.RunInTransaction([&] {
    AddDress(1, "kept");
    { Transaction inner(db); AddDress(2, "lost"); }
  });
  EXPECT_EQ(Count(), 1);
  db.Execute("pragma foreign_keys = on");
  db.Execute("create table child(id references test_dress(dress_id) deferrable initially deferred)");
  EXPECT_EQ(CodeOf([&] { db.RunInTransaction([&] { db.Execute("insert into child values (99)"); }); }), Result::Constraint);
  EXPECT_EQ(db.ExecuteScalar<int>("select count(*) from child"), 0);
  std::thread([&] { AddDress(3, "from another thread"); }).join();  // the lock is free again
  EXPECT_EQ(Count(), 2);
}

TEST_F(Database, KeepsNothingOfATransactionThatAFullDiskHasEnded) {
  db.Execute("pragma max_page_count = 20");
  EXPECT_EQ(CodeOf([&] { db.RunInTransaction([&] {
    AddDress(1, "before");
    EXPECT_EQ(CodeOf([&] { db.Execute("insert into test_dress(dress_id, picture) values (2, zeroblob(1000000))"); }), Result::Full);
    EXPECT_EQ(CodeOf([&] { AddDress(3, "after"); }), Result::Abort);
  }); }), Result::Abort);
  EXPECT_EQ(Count(), 0);
  AddDress(4, "later");
  EXPECT_EQ(Count(), 1);
}

TEST_F(Database, KeepsOtherThreadsOutOfATransaction) {
  std::atomic<int> torn = 0;
  std::vector<std::thread> threads;
  for (int t = 0; t < 8; ++t)
    threads.emplace_back([&, t] {
      for (int i = 0; i < 50; ++i) {
        if (t % 2) torn += Count() % 2;
        else db.RunInTransaction([&] { AddDress(t * 1000 + 2 * i, "a"); AddDress(t * 1000 + 2 * i + 1, "b"); });
      }
    });
  for (auto& thread : threads) thread.join();
  EXPECT_EQ(torn, 0);
  EXPECT_EQ(Count(), 400);
}

TEST_F(Database, RunsAQueryInsideTheSameQuery) {
  AddDress(1, "one");
  AddDress(2, "two");
  std::string order;
  constexpr auto sql = "select * from test_dress order by dress_id";
  db.DeferredQuery<TestDress>([&](const auto& outer) {
    for (const auto& inner : db.Query<TestDress>(sql)) order += std::to_string(outer->DressId) + std::to_string(inner->DressId) + " ";
  }, sql);
  EXPECT_EQ(order, "11 12 21 22 ");
}

TEST_F(Database, ReadsUntilTheCallerHasEnough) {
  for (int i = 1; i < 9; ++i) AddDress(i, "dress");
  int read = 0;
  ReadUntil<TestDress>(db, [&](const auto&) { return ++read < 3; }, "select * from test_dress");
  EXPECT_EQ(read, 3);
  EXPECT_FALSE(db.IsInTransaction());
  db.RunInTransaction([&] { EXPECT_TRUE(db.IsInTransaction()); });
}

TEST(SQLiteConnection, SaysWhatWentWrong) {
  try {
    SQLiteConnection("/no/such/folder/x.db");
    FAIL();
  } catch (const SQLiteException& error) {
    EXPECT_STREQ(error.what(), "Could not open database file: /no/such/folder/x.db (14)");
  }
  SQLiteConnection db(":memory:");
  EXPECT_EQ(CodeOf([&] { db.Execute("selekt 1"); }), Result::Error);
  db.Close();
  EXPECT_THROW(db.Query("select 1"), std::logic_error);
  sqlite3* none = nullptr;
  EXPECT_THROW(SQLite3Driver::SQLite3_BuiltInDriver::Open("x", none, ConnectionString), std::invalid_argument);
}

TEST(DatabaseConnection, OpensOnceAndForgetsWhenClosed) {
  DatabaseConnection database;
  database.BeginTransaction();
  database.EndTransaction();
  const auto connection = database.Open(":memory:", "category");
  EXPECT_EQ(connection->ExecuteScalar<std::string>("pragma journal_mode"), "memory");
  database.Close();
  database.EndTransaction();
  EXPECT_THROW(connection->Query("select 1"), std::logic_error);
}

TEST(DbLog, WritesOneLineForEachCallOnceSwitchedOn) {
  std::vector<std::string> lines;
  SQLiteConnection db(":memory:");
  const LogHook hook([&](LogType, std::string_view line) { lines.emplace_back(line); });
  const auto call = [&] { return DbLogExtensions::ExecuteScalarLogged<int>(db, "select ?, \"\", ?", "Test.Call", 5, nullptr); };
  EXPECT_EQ(call(), 5);
  EXPECT_TRUE(lines.empty());
  DbLogExtensions::Enabled = true;
  EXPECT_EQ(call(), 5);
  EXPECT_THROW(DbLogExtensions::ExecuteLogged(db, "selekt", "Test.Call"), SQLiteException);
  DbLogExtensions::Log("a,b", std::string(199, 'x') + "é", "", 7);
  DbLogExtensions::Log("", std::string(201, 'x'), "", 7);
  DbLogExtensions::Enabled = false;

  ASSERT_EQ(lines.size(), 3u);
  EXPECT_THAT(lines[0], testing::AllOf(testing::StartsWith("[DB],Test.Call,"), testing::EndsWith(",\"select ?, \"\"\"\", ?\",5|null")));
  EXPECT_THAT(lines[1], testing::AllOf(testing::StartsWith("[DB],\"a,b\","), testing::EndsWith(",7," + std::string(199, 'x') + "é,")));
  EXPECT_THAT(lines[2], testing::EndsWith(",7," + std::string(200, 'x') + "...,"));
}
