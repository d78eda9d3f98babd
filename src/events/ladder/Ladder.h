#pragma once
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Format.h"
#include "base/Ref.h"
#include "player/UserDataService.h"
#include "rewards/RewardData.h"
#include "rewards/TransactionPlace.h"
#include "shell/ServiceManager.h"

// One thing that a level brings.
struct LadderContent {
  int Id = 0, Level = 0, Order = 0;
  RewardData Reward;
  std::string Sku;            // of a level that is sold
  bool RequireVideo = false;  // of one that opens for a film

  bool IsFree() const { return Sku.empty() && !RequireVideo; }
};

// An event whose levels are claimed one after the other. Some are free, the others have to be opened first, with money or a film. How far
// the player is stands in her record, so that a reward and its mark are stored together.
class Ladder : public Mortal {
 public:
  using Contents = std::vector<LadderContent>;

  int Id = 0;
  std::string Name, Description;  // in the player's language
  std::string BGPath, IconPath;
  DateTime StartTime, EndTime;
  Contents ContentList;  // in the tables' order

  std::set<std::string> Pictures() const;  // to be fetched: its own, and those of the pieces that it gives

  TimeSpan TimeLeft() const;
  bool IsRunning() const;  // both ends count
  bool IsOffered() const { return HasNews() || (IsRunning() && NextLevel() > 0); }  // what is hers to claim waits after the end

  // What is still to be claimed of a level, in its order, and as much as it is worth to her. The first one stands for the level.
  Contents LeftOf(int level) const;
  int NextLevel() const;  // the first one with something to claim, or 0
  bool IsLastContentClaimed(const LadderContent& content) const;  // of the level before
  bool IsUnlocked(const LadderContent& content) const { return StepOf(content.Id).IsUnlocked; }
  bool CanClaim(const LadderContent& content) const;
  bool HasNews() const;

  void Begin();                 // so that all of it stands in her record
  void Unlock(int level);       // it is paid for
  bool EarnReward(int level);   // gives all of it and marks it, in one frame; false when there is nothing to claim
  void GiveWhatWasPaidFor();    // and never claimed, in an event that is over

 protected:
  virtual TransactionPlace Place() const = 0;
  virtual LadderStep& StepOf(int content) const = 0;  // in her record, made at the first question
  virtual int StepCount() const = 0;
  virtual void Save() const = 0;

 private:
  void OpenWholeLevels();
  void Give(const Contents& contents, bool withPopup);
};

// The steps of one kind of event in the player's record:  PlayersSteps<&UserData::EndlessTreasure>::Unlock(event, content)
template <auto Events>
struct PlayersSteps {
  static auto& Of(int event) { return (Player().*Events)[ToText(event)]; }
  static LadderStep& Step(int event, int content) {
    auto& steps = Of(event);
    for (auto& step : steps)
      if (step.ContentId == content) return step;
    return steps.emplace_back(typename std::remove_reference_t<decltype(steps)>::value_type{{content}});
  }
  static void Save(int event) {
    Player().template NotifyPropertyFirebaseDirty<Events>(ToText(event));
    Player().Save(false);
  }
  static void Unlock(int event, int content) { Step(event, content).IsUnlocked = true, Save(event); }
};

template <auto Events, TransactionPlace At>
class PlayersLadder : public Ladder {
  TransactionPlace Place() const override { return At; }
  LadderStep& StepOf(int content) const override { return PlayersSteps<Events>::Step(Id, content); }
  int StepCount() const override { return int(PlayersSteps<Events>::Of(Id).size()); }
  void Save() const override { PlayersSteps<Events>::Save(Id); }
};
using TreasureLadder = PlayersLadder<&UserData::EndlessTreasure, TransactionPlace::EndlessTreasure>;
using FilmLadder = PlayersLadder<&UserData::EndlessVideo, TransactionPlace::EndlessVideo>;
