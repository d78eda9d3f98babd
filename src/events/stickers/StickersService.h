#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/NotifyProperty.h"
#include "events/stickers/StickerTables.h"
#include "rewards/TransactionPlace.h"

// The sample book. Whoever wins a sticker keeps every copy, and copies of what she has bring points. A full album pays once, and so does
// the full book. Each season brings another book: what she has of those before stays hers, and counts for nothing in the new one.
class StickersService : public NotifyPropertyBase {
 public:
  using Sticker = Tovani::KIV::DB::Sticker;
  using StickerAlbum = Tovani::KIV::DB::StickerAlbum;
  using StickerSeason = Tovani::KIV::DB::StickerSeason;
  using Stickers = std::vector<std::shared_ptr<Sticker>>;
  static constexpr std::string_view FeatureName = "Sticker";

  void Init();  // fetches what the book consists of
  void Setup(StickerTables tables);

  bool IsEnable() const;  // for this player, now
  const std::shared_ptr<StickerSeason>& CurrentStickersSeasonData() const { return season_; }
  const StickerTables& Tables() const { return tables_; }
  const Stickers& StickersOf(int albumId) const;  // none for an unknown one
  std::shared_ptr<StickerAlbum> AlbumOf(int albumId) const;
  std::vector<RewardData> AlbumRewards(int albumId) const;
  std::string GetTimeRemaining() const;

  int GetTotalStickers() const;
  int GetTotalOwnedStickers() const;  // different ones of this book
  int GetOwnedStickerInAlbum(int albumId) const;
  int GetOwnedStickerCount(int stickerId) const;
  bool IsAlbumRewardCollected(int albumId) const;

  void GiveSticker(int stickerId, int amount = 1);  // one copy; so many points if she has it already
  void GiveSticker(const Stickers& stickers);
  // Any of the book, and the same one again. A pack that has a name holds the same whenever it is opened.
  Stickers GenerateRandomSticker(int count, const std::string& pack = "") const;
  bool CheckGiveAlbumReward(int albumId);           // true for a full album, which pays the first time
  bool CheckGiveSeasonReward();                     // true when it pays

  // What she has won and not yet looked at. It counts as seen from the next frame on.
  std::vector<int> NotRead() const;
  void RemoveNotReadSticker(int stickerId);

  // Packs wait until they are opened, one after the other, and whatever becomes of the game.
  void GivePack(TransactionPlace place, int count);
  void OpenNextPack();

  // For developers
  void GiveAlbum(int albumId) { GiveSticker(StickersOf(albumId)); }
  void GiveAllStickers();
  void RemoveAllStickers();

 private:
  void Add(int stickerId, int points);
  bool IsInBook(int stickerId) const;

  StickerTables tables_;
  std::map<int, Stickers> albums_;
  std::shared_ptr<StickerSeason> season_;
  std::vector<int> seen_;  // in this frame
};
