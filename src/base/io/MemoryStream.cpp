#include "base/io/MemoryStream.h"

std::size_t MemoryStream::Read(std::span<std::uint8_t> into) {
  if (position_ >= Length()) return 0;
  const std::size_t count = std::min(into.size(), std::size_t(Length() - position_));
  std::copy_n(data_.begin() + position_, count, into.begin());
  position_ += std::int64_t(count);
  return count;
}

void MemoryStream::Write(std::span<const std::uint8_t> data) {
  if (data.empty()) return;
  const std::size_t end = std::size_t(position_) + data.size();
  if (end > data_.size()) data_.resize(end);
  std::copy(data.begin(), data.end(), data_.begin() + position_);
  position_ = std::int64_t(end);
}
