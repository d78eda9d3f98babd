#include "server/Places.h"

#include <sys/socket.h>

void Places::Take(const void* connection, int socket) {
  constexpr std::size_t Spare = 8;  // ending takes a moment
  std::lock_guard lock(mutex_);
  if (taken_.size() + Spare >= All) EndOne();
  taken_[connection] = {.socket = socket};
}

void Places::Leave(const void* connection) {
  std::lock_guard lock(mutex_);
  taken_.erase(connection);
}

void Places::SetBusy(const void* connection, bool isBusy) {
  std::lock_guard lock(mutex_);
  if (const auto place = taken_.find(connection); place != taken_.end()) place->second.isBusy = isBusy, place->second.since = Clock::now();
}

void Places::EndOne() {
  Place* longest = nullptr;
  for (auto& [connection, place] : taken_)
    if (!place.isBusy && !place.isOver && (!longest || place.since < longest->since)) longest = &place;
  if (!longest) return;
  longest->isOver = true;
  ::shutdown(longest->socket, SHUT_RDWR);
}
