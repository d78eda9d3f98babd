#include "core/preferences/PreferencesPages.h"

#include <cstdint>
#include <optional>

namespace Tovani::IO {

namespace {

using Settings = std::map<std::string, std::string>;

constexpr std::size_t FileHeader = 100;  // only the first page has it
constexpr unsigned char TableLeaf = 13;

// A part of the file. What would lie outside of it reads as zero or empty.
class Span {
 public:
  explicit Span(std::string_view bytes) : bytes_(bytes) {}

  std::uint64_t Number(std::size_t size) {
    std::uint64_t number = 0;
    for (const unsigned char byte : Take(size)) number = number << 8 | byte;
    return number;
  }
  // SQLite's own form: seven bits a byte, the highest first.
  std::uint64_t Packed() {
    std::uint64_t number = 0;
    for (int i = 0; i < 8; ++i) {
      const auto byte = Number(1);
      number = number << 7 | (byte & 0x7F);
      if (byte < 0x80) return number;
    }
    return number << 8 | Number(1);
  }
  std::string_view Take(std::uint64_t size) {
    const std::string_view taken = bytes_.substr(0, size > bytes_.size() ? 0 : std::size_t(size));
    bytes_.remove_prefix(taken.size());
    return taken;
  }
  std::size_t Left() const { return bytes_.size(); }

 private:
  std::string_view bytes_;
};

class Pages {
 public:
  Pages(std::string_view file, std::size_t size) : file_(file), size_(size) {}

  Settings Rows() const {
    Settings rows;
    for (std::size_t at = 0; at + size_ <= file_.size(); at += size_) ReadLeaf(file_.substr(at, size_), at == 0 ? FileHeader : 0, rows);
    return rows;
  }

 private:
  void ReadLeaf(std::string_view page, std::size_t start, Settings& rows) const {
    if (static_cast<unsigned char>(page[start]) != TableLeaf) return;
    Span header(page.substr(start + 3));
    const std::uint64_t count = header.Number(2);
    header.Take(3);
    for (std::uint64_t i = 0; i < count && header.Left() >= 2; ++i) {
      const std::size_t cell = std::size_t(header.Number(2));
      if (cell < page.size()) ReadRow(page.substr(cell), rows);
    }
  }

  void ReadRow(std::string_view cell, Settings& rows) const {
    Span row(cell);
    const std::uint64_t size = row.Packed();
    row.Packed();  // the row's number
    const auto content = size <= file_.size() ? Content(row, std::size_t(size)) : std::nullopt;
    if (!content) return;
    Span record(*content);
    const std::size_t before = record.Left();
    const std::uint64_t header = record.Packed();
    const auto key = TextSize(record.Packed()), value = TextSize(record.Packed());
    if (before - record.Left() != header || !key || *key == 0 || !value || *key + *value != record.Left()) return;  // another table's
    std::string name(record.Take(*key));
    rows.insert_or_assign(std::move(name), std::string(record.Take(*value)));
  }

  static std::optional<std::uint64_t> TextSize(std::uint64_t type) {
    return type >= 13 && type % 2 == 1 ? std::optional((type - 13) / 2) : std::nullopt;
  }

  // Long rows go on in pages of their own, each of which begins with the number of the next.
  std::optional<std::string> Content(Span& row, std::size_t size) const {
    std::string content(row.Take(SizeInLeaf(size)));
    std::uint64_t next = content.size() < size ? row.Number(4) : 0;
    while (content.size() < size) {
      if (next == 0 || next > file_.size() / size_) return std::nullopt;
      Span page(file_.substr((std::size_t(next) - 1) * size_, size_));
      next = page.Number(4);
      content += page.Take(std::min(size - content.size(), size_ - 4));
    }
    return content;
  }
  std::size_t SizeInLeaf(std::size_t size) const {
    if (size <= size_ - 35) return size;
    const std::size_t least = (size_ - 12) * 32 / 255 - 23, best = least + (size - least) % (size_ - 4);
    return best <= size_ - 35 ? best : least;
  }

  const std::string_view file_;
  const std::size_t size_;
};

}  // namespace

// The header tells the size of a page, but may be what is damaged: the right size is the one that gives the most.
Settings RowsOnPages(std::string_view file) {
  Settings best;
  for (std::size_t size = 512; size <= 65536; size *= 2)
    if (Settings rows = Pages(file, size).Rows(); rows.size() > best.size()) best = std::move(rows);
  return best;
}

}  // namespace Tovani::IO
