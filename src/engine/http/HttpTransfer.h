#pragma once
#include <atomic>

#include "engine/http/HttpRequest.h"

// One send of a request: what the worker needs for it and what it brings back. It lives until the request's handler has run.
struct HttpTransfer {
  inline static std::atomic<int> Living = 0;
  HttpTransfer() { ++Living; }
  ~HttpTransfer() { --Living; }

  HttpMessage message;
  bool wantsProgress = false;
  std::shared_ptr<HttpRequest> request;  // touched by the main thread only; none once the request was aborted

  std::atomic<bool> isStarted = false, isAborted = false, isProgressPosted = false;
  std::atomic<std::int64_t> received = 0, total = 0;

  HttpState outcome = HttpState::Error;
  HttpReply reply;
  std::string errorText;
};
