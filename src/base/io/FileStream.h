#pragma once
#include <cstdio>
#include <filesystem>
#include <memory>

#include "base/io/Stream.h"

enum class FileMode { Read, Create };  // a created file starts empty and can be read too

// A file as a stream. Throws std::system_error for what the file system refuses.
class FileStream final : public Stream {
 public:
  explicit FileStream(const std::filesystem::path& path, FileMode mode = FileMode::Read);

  bool CanWrite() const override { return mode_ == FileMode::Create; }
  std::int64_t Length() const override;
  std::int64_t Position() const override { return position_; }
  std::size_t Read(std::span<std::uint8_t> into) override;
  std::int64_t Seek(std::int64_t offset, SeekOrigin origin = SeekOrigin::Begin) override;
  void Write(std::span<const std::uint8_t> data) override;
  void SetLength(std::int64_t length) override;
  void Flush() override;

 private:
  struct Closer {
    void operator()(std::FILE* file) const { std::fclose(file); }
  };
  enum class Last { Seek, Read, Write };

  void TurnTo(Last next);
  [[noreturn]] void Fail() const;

  std::filesystem::path path_;
  FileMode mode_;
  std::unique_ptr<std::FILE, Closer> file_;
  std::int64_t position_ = 0;
  Last last_ = Last::Seek;
};
