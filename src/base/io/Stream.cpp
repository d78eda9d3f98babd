#include "base/io/Stream.h"

std::int64_t Stream::Seek(std::int64_t, SeekOrigin) { throw NotImplemented("this stream can't seek"); }
void Stream::Write(std::span<const std::uint8_t>) { throw NotImplemented("this stream can't be written"); }
void Stream::SetLength(std::int64_t) { throw NotImplemented("this stream's length is fixed"); }
void Stream::Flush() { throw NotImplemented("this stream can't be flushed"); }

std::int64_t Stream::Target(std::int64_t offset, SeekOrigin origin) const {
  const std::int64_t from = origin == SeekOrigin::Begin ? 0 : origin == SeekOrigin::Current ? Position() : Length();
  if (offset < -from || offset > std::numeric_limits<std::int64_t>::max() - from) throw std::out_of_range("a seek leaves the stream");
  return from + offset;
}
