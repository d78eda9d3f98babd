#pragma once
#include <bit>
#include <cstring>
#include <memory>
#include <string>

#include "base/io/Stream.h"

// Reads values as they are stored: little-endian numbers, vectors as one number after another, texts behind their length.
// Throws EndOfStream when they end early.
class BinaryReader {
 public:
  explicit BinaryReader(Stream& stream) : stream_(&stream) {}
  explicit BinaryReader(std::unique_ptr<Stream> stream) : owned_(std::move(stream)), stream_(owned_.get()) {}

  Stream& BaseStream() const { return *stream_; }

  template <class T> requires std::is_trivially_copyable_v<T>
  T Read() {
    std::uint8_t bytes[sizeof(T)];
    ReadExactly(bytes);
    if constexpr (std::is_same_v<T, bool>) return bytes[0] != 0;
    T value;
    std::memcpy(&value, bytes, sizeof(T));
    return value;
  }
  std::string ReadString();  // UTF-8 behind its byte count, which takes 7 bits of each byte
  Bytes ReadBytes(std::int64_t count) { return ReadUpTo(*stream_, Checked(count)); }  // fewer where the stream ends

  // Numbers, vectors and matrices in one go.
  template <class T>
  std::vector<T> ReadArray(std::int64_t count) {
    auto values = ReadUpTo<T>(*stream_, Checked(count));
    if (std::int64_t(values.size()) < count) throw EndOfStream();
    return values;
  }

 protected:
  void ReadExactly(std::span<std::uint8_t> into) {
    if (stream_->Read(into) < into.size()) throw EndOfStream();
  }

 private:
  static_assert(std::endian::native == std::endian::little);
  static std::int64_t Checked(std::int64_t count);
  std::uint32_t ReadLength();

  std::unique_ptr<Stream> owned_;
  Stream* stream_;
};
