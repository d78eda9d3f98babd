#include "engine/http/HttpRequest.h"

#include <algorithm>

#include "base/IsControl.h"
#include "base/NameOf.h"
#include "base/Require.h"
#include "engine/http/HttpTransfer.h"
#include "engine/http/HttpWorker.h"

const std::string* HttpReply::Header(std::string_view name) const {
  for (const auto& [known, value] : Headers)
    if (names::EqualIgnoringCase(known, name)) return &value;
  return nullptr;
}

bool FitsIntoHeader(std::string_view text) { return std::ranges::none_of(text, IsControl); }

void HttpRequest::Send() {
  Require(!isUnderWay_, "a request is sent again only after its handler has run");
  const auto worker = worker_.lock();
  Require(worker != nullptr, "a request needs its client");
  auto transfer = std::make_shared<HttpTransfer>();
  transfer->message = *this;
  transfer->wantsProgress = bool(OnProgress);
  transfer->request = shared_from_this();
  transfer_ = transfer;
  state_ = HttpState::Queued;
  isUnderWay_ = true;
  worker->Add(std::move(transfer));
}

void HttpRequest::Abort() {
  const auto worker = worker_.lock();
  if (!worker || !isUnderWay_ || state_ == HttpState::Aborted) return;
  state_ = HttpState::Aborted;
  if (const auto transfer = transfer_.lock()) {
    transfer->isAborted = true;
    transfer->request = nullptr;  // whatever the worker still brings is too late
  }
  worker->Wake();
  worker->PostToMain([request = shared_from_this()] { request->End(HttpState::Aborted); });
}

HttpState HttpRequest::State() const {
  if (state_ != HttpState::Queued) return state_;
  const auto transfer = transfer_.lock();
  return transfer && transfer->isStarted ? HttpState::Processing : HttpState::Queued;
}

void HttpRequest::Report(const HttpTransfer& transfer) {
  if (OnProgress) OnProgress(transfer.received, transfer.total);
}

void HttpRequest::Take(HttpTransfer& transfer) {
  reply_ = std::move(transfer.reply);
  errorText_ = std::move(transfer.errorText);
  End(transfer.outcome);
}

void HttpRequest::End(HttpState state) {
  state_ = state;
  isUnderWay_ = false;
  if (state == HttpState::Aborted) reply_ = {}, errorText_.clear();
  const Handler handler = OnFinished;  // it may send the request again or put another handler in its place
  if (handler) handler(shared_from_this());
}
