#include <gtest/gtest.h>
#include <zip.h>

#include <algorithm>

#include "base/Format.h"
#include "base/io/FileStream.h"
#include "base/io/MemoryStream.h"
#include "base/io/WholeFile.h"
#include "base/io/ZipFile.h"
#include "base/io/ZipMend.h"

using Tovani::IO::Compression::CompressionMethod;
using Tovani::IO::Compression::ExtractProgressEventArgs;
using Tovani::IO::Compression::ExtractProgressEventType;
using Tovani::IO::Compression::MendedZip;
using Tovani::IO::Compression::ZipFile;

namespace {

class Zip : public testing::Test {
 protected:
  void SetUp() override { std::filesystem::create_directories(folder); }
  void TearDown() override { std::filesystem::remove_all(folder); }

  Bytes Packed(const std::vector<std::pair<std::string, std::string>>& files) const {
    zip_t* zip = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    for (const auto& [name, content] : files) {
      if (name.ends_with('/')) zip_dir_add(zip, name.c_str(), 0);
      else zip_file_add(zip, name.c_str(), zip_source_buffer(zip, content.data(), content.size(), 0), 0);
    }
    zip_close(zip);
    FileStream file(path);
    return ReadUpTo(file);
  }

  const std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / "zip-test", path = folder / "archive.zip";
};

std::string Text(Stream& stream, std::int64_t count) {
  const auto text = ReadUpTo<char>(stream, count);
  return {text.begin(), text.end()};
}

}  // namespace

TEST_F(Zip, EntriesKeepTheirOrderAndCanBeReadSideBySide) {
  const std::string skirt(100'000, 's');
  MemoryStream stream(Packed({{"b/skirt.kru", skirt}, {"a.txt", "hello"}}));
  std::unique_ptr<Stream> first, second;
  {
    const ZipFile zip = ZipFile::Read("dress.ozu", stream);
    ASSERT_EQ(zip.Entries().size(), 2u);
    EXPECT_EQ(zip.Entries()[0].FileName, "b/skirt.kru");
    EXPECT_EQ(zip.Entries()[0].UncompressedSize, 100'000);
    EXPECT_EQ(zip.Entries()[0].CompressionMethod, CompressionMethod::Deflate);
    first = zip.Entries()[0].OpenReader();
    second = zip.Entries()[1].OpenReader();
  }
  EXPECT_EQ(Text(*first, 50'000), skirt.substr(50'000)) << "a reader keeps its archive open";
  EXPECT_EQ(Text(*second, 10), "hello");
  EXPECT_EQ(Text(*first, 60'000), skirt.substr(50'000));
  EXPECT_EQ(first->Position(), first->Length());
}

TEST_F(Zip, ExtractsBelowItsFolderOnly) {
  Packed({{"empty/", ""}, {"/in/a.txt", "new"}, {"../out.txt", "out"}});
  const ZipFile zip = ZipFile::Read(path);
  WriteWholeFile(folder / "to/in/a.txt", "old and longer");
  EXPECT_THROW(zip.ExtractAll(folder / "to"), std::runtime_error);
  EXPECT_TRUE(std::filesystem::is_directory(folder / "to/empty"));
  EXPECT_EQ(ReadWholeFile(folder / "to/in/a.txt"), "new");
  EXPECT_FALSE(std::filesystem::exists(folder / "out.txt"));
}

TEST_F(Zip, TellsHowFarItIsAndStopsWhenTold) {
  Packed({{"a.txt", "a"}, {"b.txt", "b"}, {"c.txt", "c"}});
  ZipFile zip = ZipFile::Read(path);
  std::string told;
  zip.ExtractProgress = [&](ExtractProgressEventArgs& progress) {
    told += Format("{0}:{1}/{2} ", int(progress.EventType), progress.EntriesExtracted, progress.EntriesTotal);
    progress.Cancel = progress.EventType == ExtractProgressEventType::BeforeEntry && progress.EntriesExtracted == 1;
  };
  zip.ExtractAll(folder / "to");
  EXPECT_EQ(told, "0:0/3 1:0/3 2:1/3 1:1/3 2:2/3 3:2/3 ");
  EXPECT_TRUE(std::filesystem::exists(folder / "to/b.txt")) << "the entry in hand is finished";
  EXPECT_FALSE(std::filesystem::exists(folder / "to/c.txt"));
}

TEST_F(Zip, WhatStandsBeforeACutCanBeRescued) {
  Bytes data = Packed({{"shape.kru", std::string(500, 's')}, {"skin.pvr", "two"}, {"wearing.sip", "three"}});
  data.resize(std::size_t(std::ranges::search(data, std::string_view("wearing.sip")).begin() - data.begin()) + 5);
  const auto mended = MendedZip(data);
  ASSERT_TRUE(mended);
  MemoryStream stream(*mended);
  const ZipFile zip = ZipFile::Read("cut", stream);
  ASSERT_EQ(zip.Entries().size(), 2u);
  EXPECT_EQ(Text(*zip.Entries()[0].OpenReader(), 600), std::string(500, 's'));
  EXPECT_EQ(Text(*zip.Entries()[1].OpenReader(), 10), "two");
  EXPECT_FALSE(MendedZip(Bytes(100)));
}

TEST_F(Zip, RefusesToFillTheDisk) {
  const std::string zeros(40 << 20, '\0');
  Packed({{"bomb", zeros}});
  EXPECT_THROW(ZipFile::Read(path).ExtractAll(folder / "to"), std::runtime_error);
  EXPECT_FALSE(std::filesystem::exists(folder / "to/bomb"));
}

TEST_F(Zip, AddsUpWhatAnArchiveClaimsHoweverMuchItIs) {
  Bytes archive;
  const auto put = [&](std::uint64_t value, int size) {
    for (; size > 0; --size, value >>= 8) archive.push_back(std::uint8_t(value));
  };
  for (int i = 0; i < 4; ++i) {
    put(0x02014B50, 24);
    put(0xFFFFFFFF, 4);             // the size stands behind the name
    put(1 | 12 << 16, 18);          // the lengths of both
    put('a' | 1 << 8 | 8 << 24, 5);
    put(std::uint64_t(1) << 62, 8);
  }
  const std::size_t listed = archive.size();
  put(0x06054B50, 8);
  put(4 | 4 << 16, 4);
  put(listed, 10);
  MemoryStream stream(std::move(archive));
  const ZipFile zip = ZipFile::Read("liar", stream);
  EXPECT_EQ(zip.Entries().at(3).UncompressedSize, std::int64_t(1) << 62);
  EXPECT_THROW(zip.CheckSize(), std::runtime_error);
}

TEST_F(Zip, ADamagedEntryLeavesNothingBehind) {
  Bytes data = Packed({{"a.txt", "some text that is stored as it is"}});
  data[60] ^= 1;
  MemoryStream stream(std::move(data));
  const ZipFile zip = ZipFile::Read("damaged", stream);
  EXPECT_THROW(zip.ExtractAll(folder / "to"), std::runtime_error);
  EXPECT_FALSE(std::filesystem::exists(folder / "to/a.txt"));
  MemoryStream noArchive(Bytes(100));
  EXPECT_THROW(ZipFile::Read("noise", noArchive), std::runtime_error);
}
