#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "base/Signal.h"
#include "core/NotifyProperty.h"
#include "events/book/BookOfTreasureTables.h"

class Object;

namespace Pellida::BookOfTreasureEvent {

// Knows which book is open, counts the tokens that dressing clients brings, and pays the chapters. Nothing opens a book yet.
class BookOfTreasureService : public NotifyPropertyBase {
 public:
  static constexpr const char* FeatureName = "BookOfTreasure";
  static constexpr int TokensForARequest = 10;
  using Book = std::shared_ptr<Tovani::KIV::DB::BookOfTreasure>;

  bool IsEnabled = false;

  void Init() {}
  void FetchBooks();  // and opens the one whose time it is
  void SetUp(const BookOfTreasureTables& tables);

  const Book& CurrentBookOfTreasure() const { return current_; }  // or none

  // Without a book all of these do nothing.
  void EarnTempToken(int amount);                      // from any thread
  bool EarnUserToken(int amount, bool consumeTempToken);
  std::vector<BookOfTreasureContent> CheckTreasureToUnlock() const;  // what there is to claim, counting the temporary tokens

  void EarnReward(Tovani::KIV::DB::BookOfTreasure& book, int level);  // and those below it that were reached; each once
  static void ResetUserData();  // for developers: as if she had never seen a book

  void CheckShowBookOfTreasure(Object& parent);  // the banner, and what is open of the book

 private:
  void Download(const Book& book, std::function<void()> onAssetReady) const;
  bool TryEnableFeature();

  Book current_;
  Connection requests_;
};

}  // namespace Pellida::BookOfTreasureEvent
