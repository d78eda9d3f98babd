#pragma once
#include <algorithm>
#include <memory>
#include <set>
#include <vector>

#include "TableImporter.h"
#include "base/Format.h"
#include "events/EachYear.h"
#include "rewards/daily/DailyLoginTables.h"
#include "events/stickers/StickerTables.h"

// What a season has of tables that hold a whole year: a sample book of its own, and the collections that have come so far. A year later
// its book is there again with empty albums, since all numbers in it are higher. Albums get their samples one after the other, so that
// nobody's savings fill a book soon after it has come.
class Season {
 public:
  static constexpr std::size_t AlbumsIn[] = {4, 5, 7, 8, 9, 9};  // each third of its two months

  explicit Season(int number, std::size_t albums = AlbumsIn[5]) : number_(number), more_((number - 1) / InAYear * EachYear) {
    const int book = (number - 1) % InAYear + 1;
    std::set<int> filled;
    for (const auto& album : Rows<Tovani::KIV::DB::StickerAlbum>("StickerAlbum")) {
      if (album->StickerSeasonId != book) continue;
      albums_.insert(album->StickerAlbumId);
      if (albums_.size() <= albums) filled.insert(album->StickerAlbumId);
    }
    for (const auto& sample : Rows<Tovani::KIV::DB::Sticker>("Sticker"))
      if (filled.contains(sample->StickerAlbumId)) samples_.push_back(sample->StickerId);
  }

  template <class Row>
  void Pick(std::vector<std::shared_ptr<Row>>& rows) const {
    std::erase_if(rows, [this](const auto& row) { return !IsHere(*row); });
    for (const auto& row : rows) {
      if constexpr (requires { row->StickerId; }) row->StickerId += more_;
      if constexpr (requires { row->StickerAlbumId; }) row->StickerAlbumId += more_;
    }
  }
  // The calendar names samples of the first book. Those in their places in another one fill an album, too.
  void Pick(DailyLogin& calendar) const {
    for (DailyLoginRewardSet& set : calendar.dailyLoginRewardSet)
      if (set.type == "Sticker") set.productId = samples_.at(std::size_t(set.productId - 1)) + more_;
  }

 private:
  static constexpr int InAYear = 6;
  static constexpr int Collections = 3;  // and one for each season

  template <class Row>
  static std::vector<std::shared_ptr<Row>> Rows(const std::string& table) {
    TableImporter<Row> importer(Format("KIV Balancing - {0}.csv", table));
    importer.Import();
    return importer.Imported;
  }
  template <class Row>
  bool IsHere(const Row& row) const {
    if constexpr (requires { row.StickerId; }) return std::ranges::count(samples_, row.StickerId) > 0;
    else if constexpr (requires { row.StickerAlbumId; }) return albums_.contains(row.StickerAlbumId);
    else if constexpr (requires { row.CollectionId; }) return row.CollectionId <= Collections + number_;
    else return true;
  }

  const int number_, more_;
  std::set<int> albums_;
  std::vector<int> samples_;
};
