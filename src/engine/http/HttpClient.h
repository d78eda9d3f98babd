#pragma once
#include "engine/http/HttpRequest.h"
#include "engine/http/HttpWorker.h"
#include "engine/loop/MainThread.h"

// Makes the requests that the game sends. No frame waits for a server: handlers come through the main thread's queue.
class HttpClient {
 public:
  static void PostToMain(MainThread::Work work) { MainThread::Post(std::move(work)); }
  explicit HttpClient(HttpWorker::Post post = PostToMain) : worker_(std::make_shared<HttpWorker>(std::move(post))) {}

  std::shared_ptr<HttpRequest> Make(HttpMethod method, std::string url, HttpRequest::Handler onFinished) const {
    auto request = std::make_shared<HttpRequest>(worker_);
    request->Method = method;
    request->Url = std::move(url);
    request->OnFinished = std::move(onFinished);
    return request;
  }

 private:
  std::shared_ptr<HttpWorker> worker_;
};
