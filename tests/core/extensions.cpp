#include <gmock/gmock.h>

#include <numeric>

#include "base/io/MemoryStream.h"
#include "core/collections/ObjectPool.h"
#include "core/collections/PriorityQueue.h"
#include "core/collections/RingBuffer.h"
#include "core/extensions/ArrayExtensions.h"
#include "core/extensions/EnumerableExtensions.h"
#include "core/extensions/FileExtensions.h"
#include "core/extensions/ListExtensions.h"
#include "core/extensions/SerializationExtensions.h"
#include "core/extensions/StringExtensions.h"
#include "core/extensions/ValueExtensions.h"

using testing::ElementsAre;

TEST(Random, NeverReachesTheEndOfAList) {
  EXPECT_EQ(Random::Between(1.0f, 0, 3), 2);
  EXPECT_EQ(Random::Between(0.99999994f, 1000, 1003), 1002);
  EXPECT_EQ(Random::Between(1.0f, 0, 2'147'483'647), 2'147'483'646);
  EXPECT_EQ(Random::Between(0.5f, -3, 3), 0);
  EXPECT_EQ(Random::Between(1.0f, 4, 4), 4);
  std::vector<int> counts(3);
  for (int i = 0; i < 3000; ++i) ++counts.at(std::size_t(Random::Range(0, 3)));
  EXPECT_THAT(counts, testing::Each(testing::Gt(800)));
}

TEST(CollectionExtensions, WrapIndicesAndPickAtRandom) {
  std::vector<int> list{5, 6, 7};
  for (const auto& [index, item] : {std::pair{3, 5}, {7, 6}, {-1, 7}, {-4, 7}}) EXPECT_EQ(CollectionExtensions::Get(list, index), item);
  EXPECT_EQ(CollectionExtensions::Pop(list, 0), 5);
  EXPECT_THAT(list, ElementsAre(6, 7));
  std::vector<int> none;
  EXPECT_THROW(CollectionExtensions::Pop(none, 0), std::out_of_range);
  EXPECT_THROW(CollectionExtensions::GetRandom(none), std::out_of_range);
  CollectionExtensions::Shuffle(none);

  std::vector<int> firsts(4);
  for (int i = 0; i < 4000; ++i) {
    std::vector<int> cards{0, 1, 2, 3};
    CollectionExtensions::Shuffle(cards);
    ++firsts[std::size_t(cards[0])];
    EXPECT_THAT(cards, testing::UnorderedElementsAre(0, 1, 2, 3));
  }
  EXPECT_THAT(firsts, testing::Each(testing::Gt(800)));
}

TEST(ListExtensions, AMissingListIsEmpty) {
  std::vector<int> list{1}, *none = nullptr;
  EXPECT_FALSE(ListExtensions::IsNullOrEmpty(&list));
  EXPECT_TRUE(ListExtensions::IsNullOrEmpty(none));
}

TEST(StringExtensions, ReadWhatServersSend) {
  for (const auto& [text, value] : {std::pair{"007", 7}, {"1.5", 1}, {"10.0.3", 10}, {"-1", -29}, {"", 0}, {"4294967297", 1}})
    EXPECT_EQ(StringExtensions::IntParseFast(text), value) << text;
  for (const char* yes : {" TRUE ", "T", "1"}) EXPECT_TRUE(StringExtensions::ToBool(yes));
  for (const char* no : {"yes", "0", "", "10"}) EXPECT_FALSE(StringExtensions::ToBool(no));
  for (const auto& [text, value] : {std::pair{"", 5}, {"x", 5}, {" 7 ", 7}, {"-3", -3}})
    EXPECT_EQ(ConversionExtensions::ToInt(text, 5), value);
}

TEST(SerializationExtensions, SurviveDamagedCounts) {
  using namespace SerializationExtensions;
  const auto read = [](const Bytes& data) {
    MemoryStream stream(data);
    BinaryReader reader(stream);
    return ReadbByteArray(reader);
  };
  EXPECT_EQ(read({0, 0, 0, 0}), std::nullopt);
  EXPECT_EQ(read({2, 0, 0, 0, 7, 8, 9}), (Bytes{7, 8}));
  EXPECT_EQ(read({255, 255, 255, 127, 7}), Bytes{7}) << "two gigabytes that aren't there";
  EXPECT_THROW(read({255, 255, 255, 255}), std::runtime_error);

  MemoryStream stream;
  BinaryWriter writer(stream);
  const Bytes lace(5000, 7);
  WriteByteArrayCompressed(WriteByteArrayCompressed(writer, {}), lace);
  EXPECT_LT(stream.Length(), 100);
  Bytes written = stream.Data();
  const auto unpack = [&] {
    MemoryStream packed(written);
    BinaryReader reader(packed);
    EXPECT_EQ(ReadbByteArrayCompressed(reader), std::nullopt);
    return ReadbByteArrayCompressed(reader);
  };
  EXPECT_EQ(unpack(), lace);
  written[8] = 1;  // another length
  EXPECT_THROW(unpack(), std::runtime_error);

  const Guid guid{1, 2, 3};
  EXPECT_EQ(GuidNullableFromSerialString(ToStringSerial(guid)), guid);
  EXPECT_THROW(GuidNullableFromSerialString("AQID"), std::invalid_argument);
}
