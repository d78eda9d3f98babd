#include "engine/http/HttpExchange.h"

#include <stdexcept>

#include "base/Parse.h"

namespace {

constexpr long SecondsWithoutAByte = 60;

void RefuseLineBreaks(const std::string& text) {
  if (!FitsIntoHeader(text)) throw std::runtime_error("a header holds a control character");
}

bool IsThisMachine(std::string_view url) {
  const auto host = url.substr(std::min(url.size(), url.find("://") + 3));
  return host.starts_with("127.0.0.1") || host.starts_with("localhost");
}

}  // namespace

HttpExchange::HttpExchange(std::shared_ptr<HttpTransfer> transfer, ProgressHandler onProgress)
    : transfer_(std::move(transfer)), onProgress_(std::move(onProgress)), handle_(curl_easy_init()) {
  if (!handle_) throw std::runtime_error("there is no memory for a request");
  SetAddress();
  SetTimeouts();
  SetContent();
  SetHeaders();
  SetCallbacks();
}

template <class Value>
void HttpExchange::Set(CURLoption option, Value value) {
  const CURLcode result = curl_easy_setopt(handle_.get(), option, value);
  if (result != CURLE_OK) throw std::runtime_error(curl_easy_strerror(result));
}

void HttpExchange::SetAddress() {
  const std::string& url = transfer_->message.Url;
  if (url.find("://") == std::string::npos) throw std::runtime_error("the address has no server");  // the library would look for one
  Set(CURLOPT_URL, url.c_str());
  Set(CURLOPT_PROTOCOLS_STR, "http,https");
  Set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  Set(CURLOPT_FOLLOWLOCATION, transfer_->message.Headers.empty() ? 1L : 0L);  // headers may hold what no other server should get
  Set(CURLOPT_MAXREDIRS, 10L);
  if (IsThisMachine(url)) Set(CURLOPT_PROXY, "");
}

void HttpExchange::SetTimeouts() {
  const HttpMessage& message = transfer_->message;
  Set(CURLOPT_NOSIGNAL, 1L);
  Set(CURLOPT_CONNECTTIMEOUT_MS, long(message.ConnectTimeout * 1000));
  Set(CURLOPT_TIMEOUT_MS, long(message.Timeout * 1000));
  Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
  Set(CURLOPT_LOW_SPEED_TIME, SecondsWithoutAByte);
}

void HttpExchange::SetContent() {
  if (transfer_->message.Method == HttpMethod::Get) return;
  Set(CURLOPT_POST, 1L);
  Set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(transfer_->message.Body.size()));
  Set(CURLOPT_POSTFIELDS, transfer_->message.Body.c_str());
}

void HttpExchange::SetHeaders() {
  for (const auto& [name, value] : transfer_->message.Headers) {
    RefuseLineBreaks(name);
    RefuseLineBreaks(value);
    AddHeader(Trimmed(value).empty() ? name + ";" : name + ": " + value);  // the library's way to send an empty value
  }
  AddHeader("Expect:");  // large posts go out without asking first
  Set(CURLOPT_HTTPHEADER, headers_.get());
}

void HttpExchange::AddHeader(const std::string& line) {
  curl_slist* longer = curl_slist_append(headers_.get(), line.c_str());
  if (!longer) throw std::runtime_error("there is no memory for a header");
  headers_.release();
  headers_.reset(longer);
}

void HttpExchange::SetCallbacks() {
  Set(CURLOPT_ERRORBUFFER, error_);
  Set(CURLOPT_WRITEDATA, this);
  Set(CURLOPT_WRITEFUNCTION, +[](char* data, std::size_t, std::size_t size, HttpExchange* self) {
    return self->TakeBody({data, size});
  });
  Set(CURLOPT_HEADERDATA, this);
  Set(CURLOPT_HEADERFUNCTION, +[](char* data, std::size_t, std::size_t size, HttpExchange* self) {
    self->TakeHeader({data, size});
    return size;
  });
  if (!transfer_->wantsProgress) return;
  Set(CURLOPT_NOPROGRESS, 0L);
  Set(CURLOPT_XFERINFODATA, this);
  Set(CURLOPT_XFERINFOFUNCTION, +[](HttpExchange* self, curl_off_t total, curl_off_t received, curl_off_t, curl_off_t) {
    self->TakeProgress(received, total);
    return 0;
  });
}

std::size_t HttpExchange::TakeBody(std::string_view part) {
  std::string& body = transfer_->reply.Body;
  if (part.size() > transfer_->message.MostBytes - body.size()) {
    transfer_->errorText = "the answer is too long";
    return CURL_WRITEFUNC_ERROR;
  }
  body += part;
  return part.size();
}

void HttpExchange::TakeHeader(std::string_view line) {
  HttpReply& reply = transfer_->reply;
  if (line.starts_with("HTTP/")) reply = {};  // the answer after a redirection
  const auto colon = line.find(':');
  if (colon == std::string_view::npos) return;
  reply.Headers.emplace_back(Trimmed(line.substr(0, colon)), Trimmed(line.substr(colon + 1)));
}

void HttpExchange::TakeProgress(std::int64_t received, std::int64_t total) {
  if (received == transfer_->received && total == transfer_->total) return;
  transfer_->received = received;
  transfer_->total = total;
  if (!transfer_->isProgressPosted.exchange(true)) onProgress_(transfer_);
}

void HttpExchange::NoteOutcome(CURLcode result) {
  if (result == CURLE_OK) {
    long status = 0;
    curl_easy_getinfo(handle_.get(), CURLINFO_RESPONSE_CODE, &status);
    transfer_->reply.Status = int(status);
    transfer_->outcome = HttpState::Finished;
    return;
  }
  curl_off_t connectedAfter = 0;  // stays 0 until the connection stands
  curl_easy_getinfo(handle_.get(), CURLINFO_PRETRANSFER_TIME_T, &connectedAfter);
  if (result == CURLE_OPERATION_TIMEDOUT)
    transfer_->outcome = connectedAfter == 0 ? HttpState::ConnectionTimedOut : HttpState::TimedOut;
  if (transfer_->errorText.empty()) transfer_->errorText = *error_ ? error_ : curl_easy_strerror(result);
  transfer_->reply = {};  // half an answer is none
}
