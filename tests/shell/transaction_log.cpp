#include <gtest/gtest.h>

#include <regex>

#include "base/io/WholeFile.h"
#include "shell/TransactionLog.h"
#include "tests/TemporaryFolder.h"

static std::string WithoutTimes(const std::string& path) {
  return std::regex_replace(ReadWholeFile(path).value_or(""), std::regex("\\d\\d-\\d\\d-\\d\\d \\d\\d:\\d\\d:\\d\\d,"), "");
}

TEST(TransactionLog, KeepsTheNewestRowsBelowItsHeader) {
  const TemporaryFolder folder;
  const std::string path = folder / "logs/coins.dk";
  const auto write = [&](int first, int last) {  // in a run of its own
    TransactionLog log("coins", path, 3);
    log.Init({"type", "amount"});
    for (int row = first; row <= last; ++row) log.LogToTransactionFile("row" + std::to_string(row));
    return WithoutTimes(path);
  };
  EXPECT_EQ(write(1, 2), "type,amount\nrow1\nrow2\n");
  EXPECT_EQ(write(3, 5), "type,amount\nrow3\nrow4\nrow5\n");
  std::filesystem::remove(path);
  EXPECT_EQ(write(6, 6), "type,amount\nrow6\n");
}

// An error is kept with its whole stack, also when the game starts again. Only a log that is far longer than its cap starts anew.
TEST(TransactionLog, CountsARowWithManyLinesOnce) {
  const TemporaryFolder folder;
  const std::string path = folder / "debug.dk", stack(60, '\n');
  for (const char* error : {"first", "second", "third"}) TransactionLog("debug", path, 2).LogToTransactionFile(error + stack);
  EXPECT_EQ(WithoutTimes(path), "second" + stack + "\nthird" + stack + "\n");
  for (const auto& [rows, kept] : {std::pair{51, 51}, {52, 0}}) {
    std::string text;
    for (int i = 0; i < rows; ++i) text += "26-12-24 15:20:00,row\n";
    WriteWholeFile(path, text);
    EXPECT_EQ(TransactionLog("debug", path, 2).TotalLines(), kept);
  }
}
