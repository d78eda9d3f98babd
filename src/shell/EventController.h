#pragma once
#include <mutex>

#include "base/Signal.h"
#include "engine/loop/TaskPool.h"

struct CollectionContent;
namespace Tovani::KIV::DB {
class Contest;
class Product;
class Request;
}

// One milestone of the game. Listeners are called on a worker, at the same time as other milestones' listeners: they hand
// work on views or the player's record to the main thread themselves.
template <class... Args>
class Milestone {
 public:
  [[nodiscard]] Connection Connect(std::function<void(Args...)> handler) {
    std::lock_guard lock(mutex_);
    return signal_.Connect(std::move(handler));
  }
  void Raise(Args... args) {
    TaskPool::Shared().Run([this, args...] {
      const Signal<Args...> now = Listeners();
      now.Emit(args...);
    });
  }

 private:
  Signal<Args...> Listeners() {
    std::lock_guard lock(mutex_);
    return signal_;
  }
  std::mutex mutex_;
  Signal<Args...> signal_;
};

// Tells features that track milestones about them, without the raiser knowing who listens.
class EventController {
 public:
  static EventController& Instance() {
    static EventController instance;
    return instance;
  }

  using Contest = std::shared_ptr<Tovani::KIV::DB::Contest>;
  using Request = std::shared_ptr<Tovani::KIV::DB::Request>;
  using Products = std::vector<std::shared_ptr<Tovani::KIV::DB::Product>>;

  Milestone<> OnLogIn, OnTakeSnapshot;
  Milestone<Contest> OnSubmitContest, OnVoteContest, OnWatchContestWinnerItems;
  Milestone<Contest, int> OnGetContestReward, OnGetContestTopResult;
  Milestone<int> OnReachLevel;
  Milestone<Products> OnProductAdd;
  Milestone<int, int, int> OnEarnReward, OnSpendReward;  // type, content id, amount
  Milestone<Request> OnFinishRequest;
  Milestone<std::shared_ptr<CollectionContent>> OnCollectionGacha;

  void LogIn() { OnLogIn.Raise(); }
  void SubmitContest(Contest contest) { OnSubmitContest.Raise(std::move(contest)); }
  void VoteContest(Contest contest) { OnVoteContest.Raise(std::move(contest)); }
  void WatchContestWinnerItems(Contest contest) { OnWatchContestWinnerItems.Raise(std::move(contest)); }
  void GetContestReward(Contest contest, int score) { OnGetContestReward.Raise(std::move(contest), score); }
  void GetContestTopResult(Contest contest, int ranking) { OnGetContestTopResult.Raise(std::move(contest), ranking); }
  void TakeSnapshot() { OnTakeSnapshot.Raise(); }
  void ReachLevel(int level) { OnReachLevel.Raise(level); }
  void ProductAdd(Products products) { OnProductAdd.Raise(std::move(products)); }
  void EarnReward(int type, int contentId, int amount) { OnEarnReward.Raise(type, contentId, amount); }
  void SpendReward(int type, int contentId, int amount) { OnSpendReward.Raise(type, contentId, amount); }
  void FinishRequest(Request request) { OnFinishRequest.Raise(std::move(request)); }
  void CollectionGacha(std::shared_ptr<CollectionContent> content) { OnCollectionGacha.Raise(std::move(content)); }
};
