#pragma once
#include <algorithm>
#include <limits>
#include <span>
#include <stdexcept>
#include <type_traits>

#include "base/Bytes.h"

// Raised by what a stream, or the kind of file in it, doesn't offer.
struct NotImplemented : std::logic_error {
  using std::logic_error::logic_error;
};

struct EndOfStream : std::runtime_error {
  EndOfStream() : std::runtime_error("the data ends too early") {}
};

enum class SeekOrigin { Begin, Current, End };

// Bytes one after another: a file, memory, a stretch of another stream, an unpacked archive entry.
class Stream {
 public:
  Stream() = default;
  Stream(const Stream&) = delete;
  Stream& operator=(const Stream&) = delete;
  virtual ~Stream() = default;

  virtual bool CanRead() const { return true; }
  virtual bool CanSeek() const { return true; }
  virtual bool CanWrite() const { return false; }
  virtual std::int64_t Length() const = 0;
  virtual std::int64_t Position() const = 0;
  virtual void SetPosition(std::int64_t position) { Seek(position); }

  // How many bytes came: fewer than asked for only where the stream ends.
  virtual std::size_t Read(std::span<std::uint8_t> into) = 0;
  // Returns the new position.
  virtual std::int64_t Seek(std::int64_t offset, SeekOrigin origin = SeekOrigin::Begin);
  virtual void Write(std::span<const std::uint8_t> data);
  virtual void SetLength(std::int64_t length);
  virtual void Flush();

 protected:
  // Where a seek leads, for streams that know their length. Throws for a place before the beginning.
  std::int64_t Target(std::int64_t offset, SeekOrigin origin) const;
};

// Reads up to so many values. Memory grows with what really comes, whatever a damaged count claims.
template <class T = std::uint8_t>
std::vector<T> ReadUpTo(Stream& stream, std::int64_t count = std::numeric_limits<std::int64_t>::max()) {
  static_assert(std::is_trivially_copyable_v<T>);
  constexpr std::int64_t FirstPiece = std::max<std::int64_t>(1, (1 << 20) / sizeof(T));
  std::vector<T> values;
  while (std::int64_t(values.size()) < count) {
    const auto had = std::int64_t(values.size()), piece = std::min(count - had, std::max(had, FirstPiece));
    values.resize(std::size_t(had + piece));
    const std::size_t read = stream.Read({reinterpret_cast<std::uint8_t*>(&values[std::size_t(had)]), std::size_t(piece) * sizeof(T)});
    if (read == std::size_t(piece) * sizeof(T)) continue;
    values.resize(std::size_t(had) + read / sizeof(T));
    break;
  }
  return values;
}
