#include <gtest/gtest.h>

#include "base/io/WholeFile.h"
#include "shell/TransactionLog.h"
#include "tests/TemporaryFolder.h"

TEST(TransactionLog, KeepsTheNewestRowsBelowItsHeader) {
  const TemporaryFolder folder;
  const std::string path = folder / "logs/coins.dk";
  const auto write = [&](int first, int last) {  // in a run of its own
    TransactionLog log("coins", path, 3);
    log.Init({"type", "amount"});
    for (int row = first; row <= last; ++row) log.LogToTransactionFile("row" + std::to_string(row), false);
    return ReadWholeFile(path);
  };
  EXPECT_EQ(write(1, 2), "type,amount\nrow1\nrow2\n");
  EXPECT_EQ(write(3, 5), "type,amount\nrow3\nrow4\nrow5\n");
  std::filesystem::remove(path);
  EXPECT_EQ(write(6, 6), "type,amount\nrow6\n");
}

// Rows may have several lines, so a log may be longer than its cap says. Only one that is far longer starts anew.
TEST(TransactionLog, ToleratesLongRows) {
  const TemporaryFolder folder;
  const std::string path = folder / "debug.dk";
  for (const auto& [lines, kept] : {std::pair{249, 249}, {250, 0}}) {
    std::string text;
    for (int i = 0; i < lines; ++i) text += "line\n";
    WriteWholeFile(path, text);
    EXPECT_EQ(TransactionLog("debug", path, 200).TotalLines(), kept);
  }
}
