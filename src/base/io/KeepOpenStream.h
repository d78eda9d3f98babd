#pragma once
#include "base/io/Stream.h"

namespace Tovani::IO {

// Lends a stream to somebody who ends the streams that he is given: the lent one stays open.
class KeepOpenStream final : public Stream {
 public:
  explicit KeepOpenStream(Stream& baseStream) : base_(baseStream) {}

  bool CanRead() const override { return base_.CanRead(); }
  bool CanSeek() const override { return base_.CanSeek(); }
  bool CanWrite() const override { return base_.CanWrite(); }
  std::int64_t Length() const override { return base_.Length(); }
  std::int64_t Position() const override { return base_.Position(); }
  void SetPosition(std::int64_t position) override { base_.SetPosition(position); }
  std::size_t Read(std::span<std::uint8_t> into) override { return base_.Read(into); }
  std::int64_t Seek(std::int64_t offset, SeekOrigin origin = SeekOrigin::Begin) override { return base_.Seek(offset, origin); }
  void Write(std::span<const std::uint8_t> data) override { base_.Write(data); }
  void SetLength(std::int64_t length) override { base_.SetLength(length); }
  void Flush() override { base_.Flush(); }

 private:
  Stream& base_;
};

}  // namespace Tovani::IO
