#include "server/Listener.h"

#include <arpa/inet.h>
#include <microhttpd.h>

#include <cerrno>
#include <cstring>
#include <system_error>

#include "base/DateTime.h"
#include "base/Log.h"

namespace {

constexpr std::size_t LargestBody = 16 << 20, LargestBodies = 128 << 20;  // one, and all that are on their way
constexpr std::size_t SmallBody = 1 << 20;  // a look, or a whole record: has its room whatever others send
constexpr std::size_t LargestHead = 256 << 10;  // up to a thousand ids travel in one header
constexpr unsigned SecondsIdle = 120;

MHD_Result AddHeader(void* call, MHD_ValueKind, const char* name, const char* value) {
  static_cast<Call*>(call)->Headers.emplace_back(name, value ? value : "");
  return MHD_YES;
}

ssize_t ReadPart(void* sent, std::uint64_t position, char* to, std::size_t size) {
  const std::string& text = *static_cast<std::string*>(sent);
  if (position >= text.size()) return MHD_CONTENT_READER_END_WITH_ERROR;
  return ssize_t(text.copy(to, size, position));
}

// Announces more than it sends and closes the connection after that.
MHD_Response* BrokenResponse(std::string sent, std::size_t announced) {
  return MHD_create_response_from_callback(announced, 64 << 10, ReadPart, new std::string(std::move(sent)),
                                           [](void* text) { delete static_cast<std::string*>(text); });
}

MHD_Response* ResponseWith(Answer& answer, Fault fault) {
  if (answer.File && fault == Fault::None) {
    const std::uint64_t size = answer.File.Size;
    return MHD_create_response_from_fd64(size, answer.File.Release());
  }
  const std::string body = answer.File ? answer.File.Content() : std::move(answer.Body);
  if (fault == Fault::Cut) return BrokenResponse(body.substr(0, body.size() / 2), body.size());
  if (fault == Fault::LieAboutLength) return BrokenResponse(body, body.size() + 100);
  return MHD_create_response_from_buffer(body.size(), const_cast<char*>(body.data()), MHD_RESPMEM_MUST_COPY);
}

MHD_Result Send(MHD_Connection* connection, Answer answer, Fault fault) {
  MHD_Response* const response = ResponseWith(answer, fault);
  if (!response) return MHD_NO;
  for (const auto& [name, value] : answer.Headers) MHD_add_response_header(response, name.c_str(), value.c_str());
  MHD_add_response_header(response, "Date", DateTime::Now().ToHttp().c_str());
  const MHD_Result result = MHD_queue_response(connection, unsigned(answer.Status), response);
  MHD_destroy_response(response);
  return result;
}

}  // namespace

// What the library hands over in parts: first the head, then pieces of the body, at last nothing.
struct Listener::Incoming {
  static MHD_Result Take(void* self, MHD_Connection* connection, const char* path, const char* method, const char*,
                         const char* data, std::size_t* size, void** incoming) {
    if (!*incoming) {
      auto call = std::make_unique<Call>(Call{method, path});
      MHD_get_connection_values(connection, MHD_HEADER_KIND, AddHeader, call.get());
      *incoming = call.release();
      static_cast<Listener*>(self)->places_.SetBusy(connection, false);
      return MHD_YES;
    }
    Call& call = *static_cast<Call*>(*incoming);
    if (*size == 0) return static_cast<Listener*>(self)->Reply(connection, call) ? MHD_YES : MHD_NO;
    std::atomic<std::size_t>& all = static_cast<Listener*>(self)->bodies_;
    const std::size_t body = call.Body.size() + *size;
    if (body > LargestBody || (body > SmallBody && all + *size > LargestBodies)) return MHD_NO;
    all += *size;
    call.Body.append(data, std::exchange(*size, 0));
    return MHD_YES;
  }
  static void Free(void* self, MHD_Connection* connection, void** incoming, MHD_RequestTerminationCode) {
    const std::unique_ptr<Call> call(static_cast<Call*>(std::exchange(*incoming, nullptr)));
    if (call) static_cast<Listener*>(self)->bodies_ -= call->Body.size();
    static_cast<Listener*>(self)->places_.SetBusy(connection, false);
  }
  static void TakePlace(void* self, MHD_Connection* connection, void**, MHD_ConnectionNotificationCode what) {
    Places& places = static_cast<Listener*>(self)->places_;
    if (what == MHD_CONNECTION_NOTIFY_CLOSED) places.Leave(connection);
    else places.Take(connection, MHD_get_connection_info(connection, MHD_CONNECTION_INFO_CONNECTION_FD)->connect_fd);
  }
};

Listener::Listener(int port, Handler handler) : handler_(std::move(handler)), daemon_(nullptr, MHD_stop_daemon) {
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_port = htons(std::uint16_t(port));
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  daemon_.reset(MHD_start_daemon(MHD_USE_INTERNAL_POLLING_THREAD | MHD_USE_THREAD_PER_CONNECTION, 0, nullptr, nullptr,
                                 Incoming::Take, this,
                                 MHD_OPTION_SOCK_ADDR, reinterpret_cast<sockaddr*>(&address),
                                 MHD_OPTION_NOTIFY_COMPLETED, Incoming::Free, this,
                                 MHD_OPTION_NOTIFY_CONNECTION, Incoming::TakePlace, this,
                                 MHD_OPTION_CONNECTION_LIMIT, unsigned(Places::All),
                                 MHD_OPTION_CONNECTION_MEMORY_LIMIT, LargestHead,
                                 MHD_OPTION_CONNECTION_TIMEOUT, SecondsIdle, MHD_OPTION_END));
  if (!daemon_) throw std::system_error(errno, std::generic_category(), "port " + std::to_string(port) + " can't be used");
}

Listener::~Listener() { faults_.Clear(); }

int Listener::Port() const { return MHD_get_daemon_info(daemon_.get(), MHD_DAEMON_INFO_BIND_PORT)->port; }

bool Listener::Reply(MHD_Connection* connection, const Call& call) {
  const Fault fault = faults_.Next(call.Path);
  if (fault == Fault::Stall) faults_.WaitWhileStalled();
  if (fault == Fault::Stall || fault == Fault::Refuse) return false;  // closes the connection
  places_.SetBusy(connection, true);
  Answer answer = fault == Fault::Fail ? ErrorAnswer(500, "told to fail") : Ask(call);
  places_.SetBusy(connection, false);
  return Send(connection, std::move(answer), fault) == MHD_YES;
}

Answer Listener::Ask(const Call& call) const {
  try {
    return handler_(call);
  } catch (const std::exception& error) {
    LogException("a call of " + call.Path, error);
    return ErrorAnswer(500, "the server failed");
  }
}
