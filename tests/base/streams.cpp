#include <gtest/gtest.h>

#include "base/io/BinaryReader.h"
#include "base/io/BinaryWriter.h"
#include "base/io/FileStream.h"
#include "base/io/Gzip.h"
#include "base/io/LimitedStream.h"
#include "base/io/MemoryStream.h"

using Tovani::IO::LimitedStream;

TEST(Streams, AWindowCountsFromItsStart) {
  MemoryStream base(Bytes(200));
  base.Seek(100);
  LimitedStream window(base, 10);
  Bytes read(4);
  EXPECT_EQ(window.Position(), 0);
  EXPECT_EQ(window.Read(read), 4u);
  EXPECT_EQ(window.Position(), 4);
  EXPECT_EQ(window.Seek(2), 2);
  EXPECT_EQ(base.Position(), 102);
  EXPECT_EQ(window.Seek(-1, SeekOrigin::Current), 1);
  read.resize(20);
  EXPECT_EQ(window.Read(read), 20u) << "a window doesn't cut a read";
  EXPECT_EQ(window.Length() - window.Position(), -11);
  EXPECT_THROW(window.Seek(0, SeekOrigin::End), NotImplemented);
  EXPECT_THROW(window.SetPosition(0), NotImplemented);
  EXPECT_THROW(window.Write(read), NotImplemented);
}

TEST(Streams, AFileIsWrittenAndReadInTurn) {
  const auto path = std::filesystem::path(testing::TempDir()) / "stream.bin";
  FileStream file(path, FileMode::Create);
  file.Write(Bytes{1, 2, 3, 4});
  EXPECT_EQ(file.Length(), 4);
  file.Seek(-3, SeekOrigin::End);
  EXPECT_EQ(ReadUpTo(file, 2), (Bytes{2, 3}));
  file.Write(Bytes{9, 5});
  file.SetLength(5);
  FileStream reader(path);
  EXPECT_EQ(ReadUpTo(reader), (Bytes{1, 2, 3, 9, 5}));
  EXPECT_THROW(reader.Write(Bytes{1}), NotImplemented);
  EXPECT_THROW(FileStream(path.string() + ".none"), std::system_error);
  EXPECT_THROW(FileStream(testing::TempDir()), std::system_error);
  std::filesystem::remove(path);
}

TEST(Binary, ReadsWhatItWrites) {
  MemoryStream stream;
  const std::string longText(200, 'x');
  BinaryWriter(stream).Write<std::uint16_t>(0xFFFE).Write<float>(1.5f).Write<bool>(true).WriteString(longText).WriteString("");
  EXPECT_EQ(Bytes(stream.Data().begin() + 7, stream.Data().begin() + 9), (Bytes{0xC8, 0x01}));
  stream.Seek(0);
  BinaryReader reader(stream);
  EXPECT_EQ(reader.Read<std::uint16_t>(), 0xFFFE);
  EXPECT_EQ(reader.Read<float>(), 1.5f);
  EXPECT_TRUE(reader.Read<bool>());
  EXPECT_EQ(reader.ReadString(), longText);
  EXPECT_EQ(reader.ReadString(), "");
  EXPECT_THROW(reader.Read<std::uint8_t>(), EndOfStream);
}

TEST(Binary, AllocatesWhatComesAndNotWhatACountClaims) {
  const auto reading = [](Bytes data, auto read) {
    MemoryStream stream(std::move(data));
    BinaryReader reader(stream);
    return read(reader);
  };
  constexpr std::int64_t Claimed = 1LL << 50;
  EXPECT_EQ(reading({1, 2, 3}, [](auto& reader) { return reader.ReadBytes(Claimed); }), (Bytes{1, 2, 3}));
  EXPECT_THROW(reading({1, 2, 3}, [](auto& reader) { return reader.template ReadArray<float>(Claimed); }), EndOfStream);
  EXPECT_THROW(reading({1, 2, 3}, [](auto& reader) { return reader.ReadBytes(-1); }), std::runtime_error);
  EXPECT_THROW(reading({0xFF, 0xFF, 0xFF, 0xFF, 0x07, 'a'}, [](auto& reader) { return reader.ReadString(); }), EndOfStream);
  EXPECT_THROW(reading({0xFF, 0xFF, 0xFF, 0xFF, 0x7F, 'a'}, [](auto& reader) { return reader.ReadString(); }), std::runtime_error);
}

TEST(Gzip, UnpacksWhatItPacks) {
  Bytes data(300'000);
  for (std::size_t i = 0; i < data.size(); ++i) data[i] = std::uint8_t(i * i >> 7);
  Bytes packed = Gzip(data);
  EXPECT_LT(packed.size(), data.size());
  EXPECT_EQ(Gunzip(packed), data);
  EXPECT_TRUE(Gunzip(Gzip({})).empty());
  EXPECT_THROW(Gunzip(std::span(packed).first(packed.size() / 2)), std::runtime_error);
  packed[packed.size() / 2] ^= 0x55;
  EXPECT_THROW(Gunzip(packed), std::runtime_error);
  EXPECT_THROW(Gunzip({}), std::runtime_error);
}
