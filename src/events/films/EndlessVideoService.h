#pragma once
#include <functional>
#include <memory>

#include "core/NotifyProperty.h"
#include "events/ladder/Ladder.h"

namespace Pellida::EndlessVideoEvent { struct EndlessVideoTables; }

// The House's own picture palace: one reel at a time, whose frames light up one after the other.
class EndlessVideoService : public NotifyPropertyBase {
 public:
  static constexpr const char* FeatureName = "EndlessVideo";

  void Init();  // fetches the tables
  void SetUp(const Pellida::EndlessVideoEvent::EndlessVideoTables& tables);
  bool TryEnableFeature();  // once the player's level allows it

  bool IsEnable() const { return isEnable_; }
  std::shared_ptr<FilmLadder> CurrentEndlessVideo;  // none while nothing runs
  DateTime LastWatch;  // in this run of the game

  TimeSpan TimeToNextFilm() const;  // 0 or less: there may be one
  bool CanWatch() const;  // there is a film
  // Shows it. Whoever has watched it has opened the level, whatever has become of the screen.
  void Watch(int level, std::function<void()> onWatched);

 private:
  int unlockLevel_ = 0, coolDown_ = 0;
  bool isEnable_ = false;
};
