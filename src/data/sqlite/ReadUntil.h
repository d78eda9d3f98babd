#pragma once
#include "data/sqlite/ISQLiteConnection.h"

namespace SQLite {

// Hands over each row as it is read, until the receiver has enough and returns false. The rest is never read.
template <class Row, class Receiver, class... Args>
void ReadUntil(ISQLiteConnection& connection, Receiver receive, std::string_view sql, const Args&... args) {
  struct Enough {};
  const auto hand = [&](std::shared_ptr<Row> row) {
    if (!receive(std::move(row))) throw Enough();
  };
  try {
    connection.DeferredQuery<Row>(hand, sql, args...);
  } catch (const Enough&) {
  }
}

}  // namespace SQLite
