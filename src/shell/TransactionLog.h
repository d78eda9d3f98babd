#pragma once
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

// A comma-separated log with a header line, which keeps only its newest rows. Any thread may write.
class TransactionLog {
 public:
  explicit TransactionLog(std::string path) : TransactionLog("TransactionLog", std::move(path)) {}
  TransactionLog(std::string name, std::string path, int maxRows = 50);

  void Init(std::vector<std::string> dataFormat);  // the columns
  void Init(int maxRows);
  void LogToTransactionFile(std::string_view message);  // as a row that begins with the time
  int TotalLines() const;                               // a row with several counts once

  const std::string LogFileName, LogFilePath;

 private:
  void Scan();
  void Trim();
  std::string Header() const;

  int maxRows_, rows_ = 0;
  std::vector<std::string> dataFormat_;
  std::recursive_mutex mutex_;  // an error in here may be logged, and the log hook writes here too
};
