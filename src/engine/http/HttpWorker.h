#pragma once
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

class HttpExchange;
struct HttpTransfer;

// The one thread that talks to servers, with many of them at a time.
class HttpWorker {
 public:
  using Post = std::function<void(std::function<void()>)>;
  static constexpr int MostPerServer = 6;

  explicit HttpWorker(Post postToMain);
  ~HttpWorker();  // drops what is under way, without a word to its handlers

  void Add(std::shared_ptr<HttpTransfer> transfer);
  void Wake();
  void PostToMain(std::function<void()> work) const { post_(std::move(work)); }

 private:
  void Run();
  void DropAborted();
  void TakeAdded();
  void StartWaiting();
  bool Start(std::shared_ptr<HttpTransfer> transfer);
  bool CollectFinished();
  void HandBack(std::shared_ptr<HttpTransfer> transfer) const;
  void PostProgress(const std::shared_ptr<HttpTransfer>& transfer) const;

  const Post post_;
  void* const multi_;
  std::mutex mutex_;  // for the next two
  std::vector<std::shared_ptr<HttpTransfer>> added_;
  bool isEnding_ = false;

  // The thread's own.
  std::vector<std::shared_ptr<HttpTransfer>> waiting_;      // the one to start first comes first
  std::map<void*, std::unique_ptr<HttpExchange>> running_;  // by their handles

  std::thread thread_;
};
