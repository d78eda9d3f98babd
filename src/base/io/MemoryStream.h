#pragma once
#include <utility>

#include "base/io/Stream.h"

// A stream in memory. It grows when it is written past its end.
class MemoryStream final : public Stream {
 public:
  explicit MemoryStream(Bytes data = {}) : data_(std::move(data)) {}

  const Bytes& Data() const { return data_; }
  Bytes Take() { return std::exchange(data_, {}); }

  bool CanWrite() const override { return true; }
  std::int64_t Length() const override { return std::int64_t(data_.size()); }
  std::int64_t Position() const override { return position_; }
  std::size_t Read(std::span<std::uint8_t> into) override;
  std::int64_t Seek(std::int64_t offset, SeekOrigin origin = SeekOrigin::Begin) override { return position_ = Target(offset, origin); }
  void Write(std::span<const std::uint8_t> data) override;
  void SetLength(std::int64_t length) override { data_.resize(std::size_t(length)); }
  void Flush() override {}

 private:
  Bytes data_;
  std::int64_t position_ = 0;
};
