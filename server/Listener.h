#pragma once
#include <atomic>
#include <functional>
#include <memory>

#include "server/Call.h"
#include "server/Faults.h"
#include "server/Places.h"

struct MHD_Connection;
struct MHD_Daemon;

// Takes HTTP calls on this machine's loopback address, each connection on a thread of its own.
class Listener {
 public:
  using Handler = std::function<Answer(const Call&)>;

  Listener(int port, Handler handler);  // port 0: any free one
  ~Listener();

  int Port() const;
  ::Faults& Faults() { return faults_; }

 private:
  struct Incoming;
  bool Reply(MHD_Connection* connection, const Call& call);  // false closes the connection
  Answer Ask(const Call& call) const;

  const Handler handler_;
  ::Faults faults_;
  Places places_;
  std::atomic<std::size_t> bodies_ = 0;  // bytes of what is being received and answered
  std::unique_ptr<MHD_Daemon, void (*)(MHD_Daemon*)> daemon_;
};
