#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/http/HttpReply.h"

enum class HttpMethod { Get, Post };

// The last five are final: a reply with any status came, the connection failed or broke, Abort() was called,
// no connection stood in time, or the whole took too long.
enum class HttpState { Initial, Queued, Processing, Finished, Error, Aborted, ConnectionTimedOut, TimedOut };

// What one send carries to the server.
struct HttpMessage {
  HttpMethod Method = HttpMethod::Get;
  std::string Url;
  HttpHeaders Headers;
  std::string Body;
  float ConnectTimeout = 20;  // seconds
  float Timeout = 0;          // seconds for the whole; at 0 it may take as long as something arrives every minute
  int Priority = 0;           // the higher one is sent sooner
  std::size_t MostBytes = 64 << 20;  // a longer answer is an error
};

// A request with a header that holds a line break ends in an error: what follows the break would be a header of its own.
bool FitsIntoHeader(std::string_view text);

class HttpWorker;
struct HttpTransfer;

// One question to a server. It can be sent again, with the same headers and handler, once its handler has run.
// Belongs to the main thread, on which both handlers are called.
class HttpRequest : public HttpMessage, public std::enable_shared_from_this<HttpRequest> {
 public:
  using Handler = std::function<void(const std::shared_ptr<HttpRequest>& request)>;
  using ProgressHandler = std::function<void(std::int64_t received, std::int64_t total)>;  // total is 0 while unknown

  explicit HttpRequest(std::weak_ptr<HttpWorker> worker) : worker_(std::move(worker)) {}

  Handler OnFinished;  // once for every send, an aborted one too, never inside Send() or Abort()
  ProgressHandler OnProgress;

  void AddHeader(std::string name, std::string value) { Headers.emplace_back(std::move(name), std::move(value)); }
  void Send();
  void Abort();  // does nothing when the request has ended

  HttpState State() const;
  bool IsUnderWay() const { return isUnderWay_; }  // sent, and the handler has not run yet
  const HttpReply& Reply() const { return reply_; }  // the last one; valid until the next arrives
  std::string TakeBody() { return std::move(reply_.Body); }  // for workers: a copy of a large one costs the frame
  const std::string& ErrorText() const { return errorText_; }

 private:
  friend class HttpWorker;
  void Report(const HttpTransfer& transfer);
  void Take(HttpTransfer& transfer);
  void End(HttpState state);

  std::weak_ptr<HttpWorker> worker_;
  std::weak_ptr<HttpTransfer> transfer_;
  HttpState state_ = HttpState::Initial;
  bool isUnderWay_ = false;
  HttpReply reply_;
  std::string errorText_;
};
