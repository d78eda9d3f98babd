#include "engine/http/HttpWorker.h"

#include <algorithm>

#include "base/Require.h"
#include "engine/http/HttpExchange.h"

namespace {

void* MakeMulti() {
  static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
  CURLM* multi = ready == CURLE_OK ? curl_multi_init() : nullptr;
  Require(multi != nullptr, "the transport library starts");
  return multi;
}

// "http://host:port" of an address.
std::string ServerOf(const std::string& url) {
  const auto host = url.find("://");
  return url.substr(0, host == std::string::npos ? host : url.find('/', host + 3));
}

}  // namespace

HttpWorker::HttpWorker(Post postToMain) : post_(std::move(postToMain)), multi_(MakeMulti()), thread_([this] { Run(); }) {}

HttpWorker::~HttpWorker() {
  {
    std::lock_guard lock(mutex_);
    isEnding_ = true;
  }
  Wake();
  thread_.join();
  for (const auto& [handle, exchange] : running_) curl_multi_remove_handle(multi_, handle);
  running_.clear();
  curl_multi_cleanup(multi_);
}

void HttpWorker::Add(std::shared_ptr<HttpTransfer> transfer) {
  {
    std::lock_guard lock(mutex_);
    added_.push_back(std::move(transfer));
  }
  Wake();
}

void HttpWorker::Wake() { curl_multi_wakeup(multi_); }

void HttpWorker::Run() {
  constexpr int longest = 60'000;  // milliseconds; Wake() and the library's own time-outs cut the wait short
  for (;;) {
    {
      std::lock_guard lock(mutex_);
      if (isEnding_) return;
    }
    TakeAdded();
    DropAborted();
    StartWaiting();
    int count = 0;
    curl_multi_perform(multi_, &count);
    if (!CollectFinished()) curl_multi_poll(multi_, nullptr, 0, longest, nullptr);
  }
}

void HttpWorker::TakeAdded() {
  std::lock_guard lock(mutex_);
  for (auto& transfer : added_) {
    const auto isLater = [](const auto& a, const auto& b) { return a->message.Priority > b->message.Priority; };
    waiting_.insert(std::upper_bound(waiting_.begin(), waiting_.end(), transfer, isLater), std::move(transfer));
  }
  added_.clear();
}

void HttpWorker::DropAborted() {
  std::erase_if(waiting_, [](const auto& transfer) { return transfer->isAborted.load(); });
  std::erase_if(running_, [this](const auto& entry) {
    const bool isAborted = entry.second->Transfer()->isAborted;
    if (isAborted) curl_multi_remove_handle(multi_, entry.first);
    return isAborted;
  });
}

void HttpWorker::StartWaiting() {
  std::map<std::string, int> busy;
  for (const auto& [handle, exchange] : running_) ++busy[ServerOf(exchange->Transfer()->message.Url)];
  std::vector<std::shared_ptr<HttpTransfer>> later;
  for (auto& transfer : std::exchange(waiting_, {})) {
    int& count = busy[ServerOf(transfer->message.Url)];
    if (count >= MostPerServer) later.push_back(std::move(transfer));
    else if (Start(std::move(transfer))) ++count;
  }
  waiting_ = std::move(later);
}

bool HttpWorker::Start(std::shared_ptr<HttpTransfer> transfer) {
  transfer->isStarted = true;
  try {
    auto exchange = std::make_unique<HttpExchange>(transfer, [this](const auto& moved) { PostProgress(moved); });
    curl_multi_add_handle(multi_, exchange->Handle());
    void* const handle = exchange->Handle();
    running_.emplace(handle, std::move(exchange));
    return true;
  } catch (const std::exception& error) {
    transfer->errorText = error.what();
    HandBack(std::move(transfer));
    return false;
  }
}

bool HttpWorker::CollectFinished() {
  int left = 0;
  bool any = false;
  while (const CURLMsg* message = curl_multi_info_read(multi_, &left)) {
    if (message->msg != CURLMSG_DONE) continue;
    const CURLcode result = message->data.result;
    const auto exchange = running_.extract(message->easy_handle);
    exchange.mapped()->NoteOutcome(result);
    curl_multi_remove_handle(multi_, exchange.key());
    auto transfer = exchange.mapped()->Transfer();
    exchange.mapped() = nullptr;
    HandBack(std::move(transfer));
    any = true;
  }
  return any;
}

// From here on the main thread holds the transfer, and with it the request: handlers are never destroyed elsewhere.
void HttpWorker::HandBack(std::shared_ptr<HttpTransfer> transfer) const {
  post_([transfer = std::move(transfer)] {
    if (const auto request = std::exchange(transfer->request, nullptr)) request->Take(*transfer);
  });
}

void HttpWorker::PostProgress(const std::shared_ptr<HttpTransfer>& transfer) const {
  post_([transfer] {
    transfer->isProgressPosted = false;
    if (transfer->request) transfer->request->Report(*transfer);
  });
}
