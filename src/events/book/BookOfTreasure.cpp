#include <algorithm>

#include "base/Format.h"
#include "base/Json.h"
#include "events/book/BookOfTreasureTables.h"
#include "player/UserPreferenceService.h"
#include "shell/ServiceManager.h"
#include "shell/TimeManager.h"

namespace Tovani::KIV::DB {

std::string BookOfTreasure::BGPath() const { return Format("Images/2x/BookOfTreasure/{0}.etc2.pvr", BookOfTreasureId); }
TimeSpan BookOfTreasure::TimeLeft() const { return EndTime - TimeManager::Instance()->CurrentTime(); }

static std::string KeyOf(int book) { return Format("BookOfTreasure_{0}", book); }

// One that comes again and ends earlier begins without tokens; what was claimed stays claimed.
void BookOfTreasure::Begin() {
  UserBookOfTreasure = {.BookOfTreasureId = BookOfTreasureId, .EndDate = EndTime};
  if (const std::string stored = Service<UserPreferenceService>()->GetString(KeyOf(BookOfTreasureId)); !stored.empty())
    JsonText(stored).Root().Read(UserBookOfTreasure);
  UserBookOfTreasure.UnlockedLevel.resize(BookOfTreasureContentList.size());
  if (UserBookOfTreasure.EndDate <= EndTime) return;
  UserBookOfTreasure.UserToken = UserBookOfTreasure.TempToken = 0;
  UserBookOfTreasure.EndDate = EndTime;
}
void BookOfTreasure::Save() const { Service<UserPreferenceService>()->SetString(KeyOf(BookOfTreasureId), ToJson(UserBookOfTreasure)); }

const BookOfTreasureContent* BookOfTreasure::CurrentContent() const {
  const int tokens = UserBookOfTreasure.UserToken;
  const auto next = std::ranges::find_if(BookOfTreasureContentList, [tokens](const auto& content) { return content.ReqToken > tokens; });
  return next == BookOfTreasureContentList.end() ? nullptr : &*next;
}

const BookOfTreasureContent* BookOfTreasure::LastContent() const {
  const BookOfTreasureContent* last = nullptr;
  for (const auto& content : BookOfTreasureContentList)
    if (content.ReqToken <= UserBookOfTreasure.UserToken) last = &content;
  return last;
}

static int TokensOf(const BookOfTreasureContent* content) { return content ? content->ReqToken : 0; }

int BookOfTreasure::CurrentLevelRequiredToken() const {
  return CurrentContent() ? CurrentContent()->ReqToken - TokensOf(LastContent()) : -1;
}
int BookOfTreasure::DisplayUserToken() const { return UserBookOfTreasure.UserToken - TokensOf(LastContent()); }

}  // namespace Tovani::KIV::DB
