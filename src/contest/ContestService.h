#pragma once
#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "core/NotifyProperty.h"
#include "messages/Contests.h"
#include "platform/Analytics.h"
#include "rewards/CurrencyType.h"

class Texture;
namespace Tovani::KIV::DB {
class Contest;
class ContestRequirement;
}

// Speaks to the game server about contests, and knows which of them the player has entered. A question to the server is answered
// once, on the main thread; one that the server doesn't answer, or not with what was asked for, isn't answered at all.
class ContestService : public NotifyPropertyBase {
 public:
  using Contest = std::shared_ptr<Tovani::KIV::DB::Contest>;
  using Contests = std::vector<Contest>;
  using Requirements = std::vector<std::shared_ptr<Tovani::KIV::DB::ContestRequirement>>;
  template <class What> using Then = std::function<void(const What&)>;

  void GetActiveContest(Then<Contests> callBack);
  void GetActionGetUpcomingContest(Then<Contests> callBack);
  void GetContestListForVote(Then<Contests> callBack);
  void ActionGetContest(int contestId, Then<Contest> callBack);  // none when there is no such contest
  void ActionGetSubmittedContests(const std::vector<int>& contestIds, Then<Contests> callBack);
  void ActionGetContestListByStatus(ContestStatus status, const std::vector<int>& contestIds, Then<Contests> callBack);
  void ActionGetFinishedContestList(int index, int count, Then<Contests> callBack);
  void GetContestRequirements(int contestId, Then<Requirements> callBack);  // at once when they are known
  void ActionGetRecord(int contestId, Then<std::shared_ptr<ContestEntityInfo>> callBack);  // none when the player hasn't entered
  void ActionGetTopTen(int contestId, Then<std::vector<std::shared_ptr<ContestEntityInfo>>> callBack);
  void GetVoteOptions(int contestId, Then<VoteOptionsReply> callBack, std::function<void()> onFail);
  void ActionVote(int contestId, int winner, int loser, Then<VoteReply> callBack);

  // Sends what she wears, with its photo. A look that the server has taken is the player's entry from then on, whatever has become
  // of the screen that asked. One that it refuses for good gets its fee back.
  void Submit(const Contest& contest, const Texture& photo, std::function<void()> callBack, std::function<void()> onRefused);
  void TakeOverLooks();  // that the server has, though its answer never came

  // The contests that results speak of, kept for the time when the server no longer tells them.
  const std::map<int, Contest>& ContestDic();
  void AddContest(const Contest& contest);  // one that is known stays as it is, unless its title was forgotten
  void ForgetTitles();                      // the server says them in her language
  void SaveContestDic();

  // The entry that the player is dressing for. What he spends meanwhile counts for it.
  const std::shared_ptr<ContestEntityInfo>& CurrentContest() const { return currentContest_; }
  void SetCurrenctContest(std::shared_ptr<ContestEntityInfo> entry) { currentContest_ = std::move(entry); }
  void ReleaseCurrentContest() { currentContest_ = nullptr; }
  void CountSpending(CurrencyType type, int amount);
  static EventParameters ParametersOf(const ContestEntityInfo& entry);  // for the statistics
  EventParameters GetCurrentContestParams() const { return currentContest_ ? ParametersOf(*currentContest_) : EventParameters(); }

  static std::vector<int> GetContestWaitingResultList();
  static void AddContestInContestWaitingResultList(int contestId);
  static void RemoveContestInContestWaitingResultList(int contestId);

 private:
  bool Enter(const Contest& contest, const SubmittedLook& look, const std::vector<int>& worn);  // true for the first look
  void TakeOver(const Contest& contest, const ContestEntityInfo* record);
  static void GiveBackFee(const Contest& contest);

  std::shared_ptr<ContestEntityInfo> currentContest_;
  std::map<int, Contest> contests_;
  bool hasReadContests_ = false;
  std::map<int, Requirements> requirements_;
};
