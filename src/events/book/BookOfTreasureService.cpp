#include "events/book/BookOfTreasureService.h"

#include <algorithm>

#include "data/AppDataService.h"
#include "data/db/Product.h"
#include "engine/loop/MainThread.h"
#include "player/UserDataService.h"
#include "rewards/PayOut.h"
#include "shell/EventController.h"
#include "shell/EventFiles.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/GameManager.h"
#include "shell/ResourcesManager.h"
#include "shell/ServiceManager.h"
#include "shell/TimeManager.h"
#include "startup/Entrance.h"

namespace Pellida::BookOfTreasureEvent {

using Tovani::KIV::DB::BookOfTreasure;

static const At<GameMoment::PlayerIsKnown> playerIsKnown([] {
  Service<BookOfTreasureService>() = std::make_shared<BookOfTreasureService>();
  Service<BookOfTreasureService>()->Init();
});

void BookOfTreasureService::FetchBooks() {
  using Tag = FirebaseRemoteConfigService::Tag;
  const int version = EventFiles::Version(Tag::BookOfTreasure_VERSION, Tag::BookOfTreasure_DEBUG_VERSION);
  EventFiles::Fetch<BookOfTreasureTables>(FeatureName, version, Weakly(this, [this](std::shared_ptr<BookOfTreasureTables> tables) {
    if (tables) SetUp(*tables);
  }));
}

void BookOfTreasureService::SetUp(const BookOfTreasureTables& tables) {
  const auto isOpen = [](const BookOfTreasure& book) { return TimeManager::Instance()->IsBetween(book.StartTime, book.EndTime); };
  const auto found = std::ranges::find_if(tables.BookOfTreasure, isOpen);
  if (found == tables.BookOfTreasure.end()) return;
  current_ = std::make_shared<BookOfTreasure>(*found);
  const int id = current_->BookOfTreasureId;
  std::ranges::copy_if(tables.BookOfTreasureContent, std::back_inserter(current_->BookOfTreasureContentList),
                       [id](const auto& content) { return content.BookOfTreasureId == id; });
  const auto text = std::ranges::find(tables.Texts, id, &Tovani::KIV::Localization::BookOfTreasure::BookOfTreasureId);
  current_->Title = text == tables.Texts.end() || text->Title.empty() ? current_->Name : text->Title;
  current_->Begin();
  Download(current_, Weakly(this, [this] { TryEnableFeature(); }));
}

// What can't be had is shown late, or not at all.
void BookOfTreasureService::Download(const Book& book, std::function<void()> onAssetReady) const {
  std::vector<std::string> pictures{book->BGPath()};
  for (const BookOfTreasureContent& content : book->BookOfTreasureContentList) {
    const auto catalogue = Service<AppDataService>().Get();
    const bool isProduct = catalogue && content.RewardData().RewardType == RewardType::Product;
    if (const auto product = isProduct ? catalogue->GetProdcutByProdcutId(content.RewardContentId) : nullptr)
      pictures.push_back(product->Thumbnail());
  }
  ResourcesManager::Instance()->Load(pictures, [done = std::move(onAssetReady)](bool) { done(); }, [](auto...) {}, false);
}

bool BookOfTreasureService::TryEnableFeature() {
  IsEnabled = true;
  const auto earn = Weakly(this, [this] { EarnTempToken(TokensForARequest); });
  requests_ = EventController::Instance().OnFinishRequest.Connect([earn](const auto&) { MainThread::Post(earn); });
  OnPropertyChanged<&BookOfTreasureService::CurrentBookOfTreasure>();
  return IsEnabled;
}

void BookOfTreasureService::EarnTempToken(int amount) {
  if (!MainThread::IsHere()) return MainThread::Post(Weakly(this, [this, amount] { EarnTempToken(amount); }));
  if (!current_) return GameManager::LogWarning("cannot save, BOT null");
  current_->UserBookOfTreasure.TempToken += amount;
  current_->Save();
  OnPropertyChanged<&BookOfTreasureService::CurrentBookOfTreasure>();
}

bool BookOfTreasureService::EarnUserToken(int amount, bool consumeTempToken) {
  if (!current_) return GameManager::LogWarning("cannot save, BOT null"), false;
  UserBookOfTreasure& record = current_->UserBookOfTreasure;
  record.UserToken += amount;
  if (consumeTempToken) record.TempToken = std::max(record.TempToken - amount, 0);
  current_->Save();
  return true;
}

std::vector<BookOfTreasureContent> BookOfTreasureService::CheckTreasureToUnlock() const {
  std::vector<BookOfTreasureContent> open;
  if (!current_) return open;
  const UserBookOfTreasure& record = current_->UserBookOfTreasure;
  for (std::size_t i = 0; i < record.UnlockedLevel.size(); ++i) {
    const BookOfTreasureContent& content = current_->BookOfTreasureContentList[i];
    if (!record.UnlockedLevel[i] && (open.empty() || record.UserToken + record.TempToken >= content.ReqToken)) open.push_back(content);
  }
  return open;
}

void BookOfTreasureService::EarnReward(BookOfTreasure& book, int level) {
  std::vector<RewardData> rewards;
  auto& unlocked = book.UserBookOfTreasure.UnlockedLevel;
  for (std::size_t i = 0; i < unlocked.size(); ++i) {
    const BookOfTreasureContent& content = book.BookOfTreasureContentList[i];
    if (!unlocked[i] && book.UserBookOfTreasure.UserToken >= content.ReqToken) rewards.push_back(content.RewardData()), unlocked[i] = 1;
    if (content.Level == level) break;
  }
  if (rewards.empty()) return;
  book.Save();
  PayOut(TransactionPlace::BookOfTreasure, rewards);
}

void BookOfTreasureService::ResetUserData() {
  std::vector<std::string> begun;
  for (const auto& [key, text] : Player().Preferences)
    if (key.starts_with(FeatureName)) begun.push_back(key);
  for (const std::string& key : begun) Player().SetPreference(key, std::nullopt);
  GameManager::Instance()->Restart();
}

}  // namespace Pellida::BookOfTreasureEvent
