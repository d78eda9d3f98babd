#pragma once
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Fields.h"
#include "rewards/RewardData.h"

// One chapter of a book. So many tokens, counted from the book's beginning, open it.
struct BookOfTreasureContent {
  int BookOfTreasureContentId = 0, BookOfTreasureId = 0, Level = 0;
  int RewardTypeId = 0, RewardContentId = 0, RewardAmount = 0;
  int ReqToken = 0;
  struct Fields : FieldList<&BookOfTreasureContent::BookOfTreasureContentId, &BookOfTreasureContent::BookOfTreasureId,
                            &BookOfTreasureContent::Level, &BookOfTreasureContent::RewardTypeId, &BookOfTreasureContent::RewardContentId,
                            &BookOfTreasureContent::RewardAmount, &BookOfTreasureContent::ReqToken> {};

  ::RewardData RewardData() const { return {RewardType(RewardTypeId), RewardAmount, RewardContentId}; }
};

// How far the player is with a book.
struct UserBookOfTreasure {
  int BookOfTreasureId = 0;
  std::vector<int> UnlockedLevel;    // for each chapter: 1 when it is claimed
  int UserToken = 0, TempToken = 0;  // temporary ones are counted when she sees them arrive
  DateTime EndDate;                  // of the book, when it was begun
  struct Fields : FieldList<&UserBookOfTreasure::BookOfTreasureId, &UserBookOfTreasure::UnlockedLevel, &UserBookOfTreasure::UserToken,
                            &UserBookOfTreasure::TempToken, &UserBookOfTreasure::EndDate> {};
};

namespace Tovani::KIV::DB {

// A novel whose chapters are prizes.
class BookOfTreasure {
 public:
  int BookOfTreasureId = 0;
  std::string Name;
  DateTime StartTime, EndTime;  // both count
  int RewardTypeId = 0, RewardContentId = 0, RewardAmount = 0;
  struct Fields : FieldList<&BookOfTreasure::BookOfTreasureId, &BookOfTreasure::Name, &BookOfTreasure::StartTime, &BookOfTreasure::EndTime,
                            &BookOfTreasure::RewardTypeId, &BookOfTreasure::RewardContentId, &BookOfTreasure::RewardAmount> {};

  std::string Title;  // in the player's language
  std::vector<BookOfTreasureContent> BookOfTreasureContentList;

  std::string BGPath() const;
  TimeSpan TimeLeft() const;

  ::UserBookOfTreasure UserBookOfTreasure;
  void Begin();       // where she left it
  void Save() const;  // in her record

  const BookOfTreasureContent* CurrentContent() const;  // the next chapter to reach, or none
  const BookOfTreasureContent* LastContent() const;     // the one that was reached last, or none
  int CurrentLevelRequiredToken() const;                // from one to the other; -1 when all are reached
  int DisplayUserToken() const;                         // those that she has of them
};

}  // namespace Tovani::KIV::DB

namespace Tovani::KIV::Localization {

struct BookOfTreasure {
  int BookOfTreasureId = 0;
  std::string Title;
  struct Fields : FieldList<&BookOfTreasure::BookOfTreasureId, &BookOfTreasure::Title> {};
};

}  // namespace Tovani::KIV::Localization

namespace Pellida::BookOfTreasureEvent {

// All books, with their titles in the player's language.
struct BookOfTreasureTables {
  std::vector<Tovani::KIV::DB::BookOfTreasure> BookOfTreasure;
  std::vector<::BookOfTreasureContent> BookOfTreasureContent;
  std::vector<Tovani::KIV::Localization::BookOfTreasure> Texts;
  struct Fields : FieldList<&BookOfTreasureTables::BookOfTreasure, &BookOfTreasureTables::BookOfTreasureContent,
                            JsonName<"{0}/language.db">(&BookOfTreasureTables::Texts)> {};
};

}  // namespace Pellida::BookOfTreasureEvent
