#pragma once
#include <functional>

#include "formats/kru/SubBlocks.h"

// A file put together by hand, block after block, right or wrong.
class KruFile {
 public:
  using Write = std::function<void(BinaryWriter&)>;

  KruFile& Add(std::uint16_t type, int id, const Write& write) {
    Tovani::Kru::WriteSubBlock(writer_, type, write, std::uint16_t(id));
    return *this;
  }
  KruFile& Raw(const Write& write) {
    write(writer_);
    return *this;
  }
  // Ids and child counts, as they stand one after another.
  KruFile& Hierarchy(std::vector<std::uint16_t> records) {
    return Add(Tovani::Kru::TYPE_HIERARCHY, 1000,
               [&](BinaryWriter& out) { Tovani::Kru::WriteArray(out.WriteString("all"), records); });
  }
  KruFile& Version(int version) {
    return Add(Tovani::Kru::TYPE_VER, 1001, [&](BinaryWriter& out) { out.WriteString("kru_" + std::to_string(version)); });
  }

  const Bytes& Data() const { return stream_.Data(); }
  Tovani::Kru::Kru Parse() const {
    Tovani::Kru::Kru kru;
    ParseInto(kru);
    return kru;
  }
  void ParseInto(Tovani::Kru::Kru& kru) const {
    MemoryStream stream(Data());
    kru.Parse(stream);
  }

 private:
  MemoryStream stream_;
  BinaryWriter writer_{stream_};
};

// Changes one of the reader's switches as long as it lives.
class Switched {
 public:
  explicit Switched(bool& setting) : setting_(setting) { setting_ = !setting_; }
  ~Switched() { setting_ = !setting_; }

 private:
  bool& setting_;
};
