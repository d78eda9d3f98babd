#include "events/stickers/StickersService.h"

#include <algorithm>
#include <random>
#include <set>

#include "base/Contains.h"
#include "base/Json.h"
#include "base/RandomId.h"
#include "data/GlobalNamingText.h"
#include "engine/data/ColorText.h"
#include "events/stickers/StickerCollectionCompleteView.h"
#include "events/stickers/StickerGachaView.h"
#include "player/UserDataService.h"
#include "player/UserPreferenceService.h"
#include "rewards/PayOut.h"
#include "shell/EventFiles.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shell/TimeManager.h"
#include "startup/Entrance.h"
#include "ui/TimeLeft.h"
#include "ui/UIViewController.h"

static const At<GameMoment::PlayerIsKnown> moment([] {
  Service<StickersService>() = std::make_shared<StickersService>();
  Service<StickersService>()->Init();
});

namespace {

constexpr std::string_view PaidBooks = "paid_sample_books";

void Save(UserStickerData stickers) {
  Player().SetUserStickerData(std::move(stickers));
  Player().Save(false);
}

bool IsPack(const OwedReward& owed) { return owed.Type == RewardType::Sticker && owed.Payment.starts_with(PackPayment); }

template <auto Id>
std::string TitleIn(const auto& titles, const auto& row, int id) {
  const auto found = std::ranges::find(titles, id, Id);
  return found == titles.end() || found->Title.empty() ? row.Title : found->Title;
}

}  // namespace

namespace Tovani::KIV::DB {

std::string Sticker::LocaleTitle() const {
  return TitleIn<&Localization::Sticker::StickerId>(Service<StickersService>()->Tables().StickerTitles, *this, StickerId);
}
std::string StickerAlbum::LocaleTitle() const {
  return TitleIn<&Localization::StickerAlbum::StickerAlbumId>(Service<StickersService>()->Tables().AlbumTitles, *this, StickerAlbumId);
}
std::string StickerSeason::LocaleTitle() const {
  return TitleIn<&Localization::StickerSeason::StickerSeasonId>(Service<StickersService>()->Tables().SeasonTitles, *this, StickerSeasonId);
}
::Color StickerAlbum::Color() const { return ParseColor(AlbumColor).value_or(::Color()); }

}  // namespace Tovani::KIV::DB

// What the book consists of

void StickersService::Init() {
  using Tag = FirebaseRemoteConfigService::Tag;
  const int version = EventFiles::Version(Tag::Sticker_VERSION, Tag::Sticker_DEBUG_VERSION);
  if (version < 1) return;
  EventFiles::Fetch<StickerTables>(FeatureName, version, Weakly(this, [this](const auto& tables) {
    if (tables) Setup(std::move(*tables));
  }));
}

// The first season that is on now stays for this run of the game.
void StickersService::Setup(StickerTables tables) {
  tables_ = std::move(tables);
  albums_.clear();
  for (const auto& sticker : tables_.Sticker) albums_[sticker->StickerAlbumId].push_back(sticker);
  const DateTime now = TimeManager::Instance()->CurrentTime();
  const auto isOn = [now](const auto& season) { return season->SeasonalStartDateTime <= now && now <= season->SeasonalEndDateTime; };
  const auto season = std::ranges::find_if(tables_.StickerSeason, isOn);
  season_ = season == tables_.StickerSeason.end() ? nullptr : *season;
  OnPropertyChanged<&StickersService::IsEnable>();
}

bool StickersService::IsEnable() const { return season_ && !tables_.Sticker.empty() && Player().UserLevel() > 1; }

const StickersService::Stickers& StickersService::StickersOf(int albumId) const {
  static const Stickers none;
  const auto album = albums_.find(albumId);
  return album == albums_.end() ? none : album->second;
}

std::shared_ptr<StickersService::StickerAlbum> StickersService::AlbumOf(int albumId) const {
  const auto album = std::ranges::find(tables_.StickerAlbum, albumId, &StickerAlbum::StickerAlbumId);
  return album == tables_.StickerAlbum.end() ? nullptr : *album;
}

// Their content is none in particular: a product stands in the amount.
std::vector<RewardData> StickersService::AlbumRewards(int albumId) const {
  std::vector<RewardData> rewards;
  for (const StickerAlbumReward& row : tables_.StickerAlbumReward)
    if (row.StickerAlbumId == albumId) rewards.push_back({row.RewardType(), row.RewardValue});
  return rewards;
}

std::string StickersService::GetTimeRemaining() const {
  if (!season_) return "";
  const TimeSpan left = season_->SeasonalEndDateTime - TimeManager::Instance()->CurrentTime();
  return left.ticks > 0 ? TextHelpers::GetLeastTimeFormat(left) : GlobalNamingText::InUse()->ExpiringSoon();
}

// What the player has

int StickersService::GetTotalStickers() const {
  int total = 0;
  for (const auto& album : tables_.StickerAlbum) total += int(StickersOf(album->StickerAlbumId).size());
  return total;
}

bool StickersService::IsInBook(int stickerId) const { return std::ranges::count(tables_.Sticker, stickerId, &Sticker::StickerId) > 0; }

int StickersService::GetTotalOwnedStickers() const {
  const auto owned = Player().UserStickerData().StickersOwned;
  return int(std::ranges::count_if(std::set(owned.begin(), owned.end()), [this](int id) { return IsInBook(id); }));
}

int StickersService::GetOwnedStickerInAlbum(int albumId) const {
  const auto isOwned = [this](const auto& sticker) { return GetOwnedStickerCount(sticker->StickerId) > 0; };
  return int(std::ranges::count_if(StickersOf(albumId), isOwned));
}

int StickersService::GetOwnedStickerCount(int stickerId) const {
  return int(std::ranges::count(Player().UserStickerData().StickersOwned, stickerId));
}

bool StickersService::IsAlbumRewardCollected(int albumId) const {
  return Contains(Player().UserStickerData().AlbumRewardsClaimed, albumId);
}

// Giving

void StickersService::Add(int stickerId, int points) {
  if (GetOwnedStickerCount(stickerId) > 0) GameManager::Instance()->Give(RewardType::StickerPoint, points, TransactionPlace::Sticker);
  UserStickerData stickers = Player().UserStickerData();
  stickers.StickersOwned.push_back(stickerId);
  std::vector<int> notRead = NotRead();
  if (!Contains(notRead, stickerId)) notRead.push_back(stickerId);
  stickers.StickersOwnedNotReadString = ToJson(notRead);
  Save(std::move(stickers));
}

void StickersService::GiveSticker(int stickerId, int amount) {
  Add(stickerId, amount);
  const auto sticker = std::ranges::find(tables_.Sticker, stickerId, &Sticker::StickerId);
  if (sticker != tables_.Sticker.end()) CheckGiveAlbumReward((*sticker)->StickerAlbumId);
}

void StickersService::GiveSticker(const Stickers& stickers) {
  std::vector<int> albums;
  for (const auto& sticker : stickers) {
    Add(sticker->StickerId, 1);
    if (!Contains(albums, sticker->StickerAlbumId)) albums.push_back(sticker->StickerAlbumId);
  }
  for (const int album : albums) CheckGiveAlbumReward(album);
}

StickersService::Stickers StickersService::GenerateRandomSticker(int count, const std::string& pack) const {
  Stickers drawn;
  if (tables_.Sticker.empty()) return drawn;
  std::mt19937 random(pack.empty() ? std::random_device()() : unsigned(std::hash<std::string>()(pack)));
  std::uniform_int_distribution<std::size_t> place(0, tables_.Sticker.size() - 1);
  while (std::ssize(drawn) < count) drawn.push_back(tables_.Sticker[place(random)]);
  return drawn;
}

// Marked and owed in one frame; the screens that show it may come late, or never.
bool StickersService::CheckGiveAlbumReward(int albumId) {
  const auto album = AlbumOf(albumId);
  const int total = int(StickersOf(albumId).size());
  if (!album || total == 0 || GetOwnedStickerInAlbum(albumId) < total) return false;
  if (IsAlbumRewardCollected(albumId)) return true;
  UserStickerData stickers = Player().UserStickerData();
  stickers.AlbumRewardsClaimed.push_back(albumId);
  Save(std::move(stickers));
  const auto rewards = AlbumRewards(albumId);
  UIViewController::Instance().LoadView<StickerCollectionCompleteView>([=](auto&, auto& complete) { complete.Init(album, rewards); });
  PayOut(TransactionPlace::Sticker, rewards);
  CheckGiveSeasonReward();  // she may not look into the book again before its season ends
  return true;
}

// Once for each book, which its first album tells from all others.
bool StickersService::CheckGiveSeasonReward() {
  const auto& albums = tables_.StickerAlbum;
  const bool isWhole = std::ranges::none_of(albums, [this](const auto& album) { return StickersOf(album->StickerAlbumId).empty(); });
  if (albums.empty() || !isWhole || GetTotalOwnedStickers() < GetTotalStickers()) return false;  // some albums get their samples later
  std::vector<int> paid = Service<UserPreferenceService>()->GetList(PaidBooks);
  const int book = albums.front()->StickerAlbumId;
  if (Contains(paid, book)) return false;
  paid.push_back(book);
  Service<UserPreferenceService>()->SetList(PaidBooks, paid);
  UserStickerData stickers = Player().UserStickerData();
  stickers.SeasonRewardsClaimed = true;
  Save(std::move(stickers));
  std::vector<RewardData> rewards;
  for (const StickerSeasonReward& row : tables_.StickerSeasonReward) rewards.push_back(row.RewardData());
  PayOut(TransactionPlace::NONE, rewards);
  return true;
}

// What is new

std::vector<int> StickersService::NotRead() const {
  std::vector<int> ids;
  const std::string list = Player().UserStickerData().StickersOwnedNotReadString;
  if (!list.empty()) JsonText(list).Root().Read(ids);
  if (!tables_.Sticker.empty()) std::erase_if(ids, [this](int id) { return !IsInBook(id); });  // nobody can look at those any more
  return ids;
}

// All that a screen shows at once is crossed off together, when it stands.
void StickersService::RemoveNotReadSticker(int stickerId) {
  seen_.push_back(stickerId);
  if (seen_.size() > 1) return;
  GameManager::Instance()->DelayFrame(1, Weakly(this, [this] {
    std::vector<int> notRead = NotRead();
    const auto isSeen = [seen = std::exchange(seen_, {})](int id) { return Contains(seen, id); };
    if (std::erase_if(notRead, isSeen) == 0) return;
    UserStickerData stickers = Player().UserStickerData();
    stickers.StickersOwnedNotReadString = notRead.empty() ? "" : ToJson(notRead);
    Save(std::move(stickers));
  }));
}

// Packs

void StickersService::GivePack(TransactionPlace place, int count) {
  Owe(place, {{RewardType::Sticker, count}}, std::string(PackPayment) + RandomId());
  OpenNextPack();
}

void StickersService::OpenNextPack() {
  const auto& owed = Player().OwedRewards;
  const auto pack = std::ranges::find_if(owed, IsPack);
  const bool isOver = season_ && season_->SeasonalEndDateTime < TimeManager::Instance()->CurrentTime();  // the next start has another book
  if (pack == owed.end() || tables_.Sticker.empty() || isOver) return;
  UIViewController::Instance().LoadView<StickerGachaView>([this, pack = *pack](auto&, auto& opening) {
    opening.Init(pack.Place, pack.Amount, pack.Payment);
    opening.OnClosed += Weakly(this, [this] { OpenNextPack(); });
  });
}

// For developers

void StickersService::GiveAllStickers() {
  UserStickerData stickers = Player().UserStickerData();
  stickers.StickersOwned.clear();
  for (const auto& sticker : tables_.Sticker) stickers.StickersOwned.push_back(sticker->StickerId);
  stickers.StickersOwnedNotReadString = ToJson(stickers.StickersOwned);
  Save(std::move(stickers));
  for (const auto& album : tables_.StickerAlbum) CheckGiveAlbumReward(album->StickerAlbumId);
}

void StickersService::RemoveAllStickers() {
  UserStickerData stickers;
  stickers.StickerPoints = Player().UserStickerData().StickerPoints;
  Service<UserPreferenceService>()->DeleteKey(PaidBooks);
  Save(std::move(stickers));
}
