#pragma once
#include <curl/curl.h>

#include <functional>
#include <memory>
#include <string_view>

#include "engine/http/HttpTransfer.h"

// A transfer while it runs: the handle of the transport library, and what fills the reply. Only the worker includes this.
class HttpExchange {
 public:
  using ProgressHandler = std::function<void(const std::shared_ptr<HttpTransfer>& transfer)>;

  // Throws when the message can't be sent as it stands.
  HttpExchange(std::shared_ptr<HttpTransfer> transfer, ProgressHandler onProgress);

  CURL* Handle() const { return handle_.get(); }
  const std::shared_ptr<HttpTransfer>& Transfer() const { return transfer_; }
  void NoteOutcome(CURLcode result);

 private:
  struct Free {
    void operator()(CURL* handle) const { curl_easy_cleanup(handle); }
    void operator()(curl_slist* list) const { curl_slist_free_all(list); }
  };

  template <class Value> void Set(CURLoption option, Value value);
  void SetAddress();
  void SetTimeouts();
  void SetContent();
  void SetHeaders();
  void SetCallbacks();
  void AddHeader(const std::string& line);
  std::size_t TakeBody(std::string_view part);
  void TakeHeader(std::string_view line);
  void TakeProgress(std::int64_t received, std::int64_t total);

  std::shared_ptr<HttpTransfer> transfer_;
  ProgressHandler onProgress_;
  std::unique_ptr<curl_slist, Free> headers_;
  std::unique_ptr<CURL, Free> handle_;
  char error_[CURL_ERROR_SIZE] = "";
};
