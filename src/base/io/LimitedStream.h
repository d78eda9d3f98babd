#pragma once
#include "base/io/Stream.h"

namespace Tovani::IO {

// A stretch of another stream, from where that stands now, with a length and a position of its own. Reads are not cut at
// the stretch's end: whoever reads asks for no more than Length() - Position().
class LimitedStream final : public Stream {
 public:
  LimitedStream(Stream& baseStream, std::int64_t length) : base_(baseStream), start_(baseStream.Position()), length_(length) {}

  bool CanRead() const override { return base_.CanRead(); }
  bool CanSeek() const override { return base_.CanSeek(); }
  std::int64_t Length() const override { return length_; }
  std::int64_t Position() const override { return base_.Position() - start_; }
  void SetPosition(std::int64_t) override { throw NotImplemented("the position of a stretch is moved by Seek"); }
  std::size_t Read(std::span<std::uint8_t> into) override { return base_.Read(into); }
  std::int64_t Seek(std::int64_t offset, SeekOrigin origin = SeekOrigin::Begin) override {
    if (origin == SeekOrigin::End) throw NotImplemented("SeekOrigin=End");
    base_.Seek(origin == SeekOrigin::Begin ? start_ + offset : offset, origin);
    return Position();
  }

 private:
  Stream& base_;
  const std::int64_t start_, length_;
};

}  // namespace Tovani::IO
