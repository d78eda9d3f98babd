#pragma once
#include <functional>

#include "base/DateTime.h"
#include "base/Signal.h"
#include "shell/SceneManager.h"
#include "shell/TimeProvider.h"

// The game's clock, in UTC, and its tick of one second. The clock is anchored to a time source at the start and then
// advances with the tick's schedule.
class TimeManager : public SceneManager<TimeManager> {
 public:
  ::PrimaryTimeProvider PrimaryTimeProvider = ::PrimaryTimeProvider::NETWORK_OR_LOCAL;  // as the build says
  TimeProvider CurrentTimeProvider = TimeProvider::NONE;
  struct Fields : FieldList<&TimeManager::PrimaryTimeProvider> {};

  DateTime LastUpdateTime() const { return lastUpdateTime_; }    // what the source told
  double GameTime() const { return nextTick_ - lastUpdateAt_; }  // seconds since then, in whole ticks
  DateTime CurrentTime() const { return lastUpdateTime_ + TimeSpan::FromMilliseconds(std::llround(GameTime() * 1000)); }
  bool IsBetween(DateTime start, DateTime end) const { return CurrentTime() >= start && CurrentTime() <= end; }

  // "Once a day": the gifts of the day, what is on offer and the events go by the game's clock. Films that multiply a payout go by the
  // player's own, so that they are there again in her morning.
  bool IsNewDay(DateTime last) const { return last.Date() < CurrentTime().Date(); }
  static bool IsNewLocalDay(DateTime last) { return last.ToLocal().Date() < DateTime::Now().ToLocal().Date(); }

  TimeSpan LocalTimeDiff() const;  // from game times to the alarm times of the device

  // Anchors the clock. The answer comes before the clock is set; without any time it is (NONE, no date).
  void Init(std::function<void(TimeProvider, DateTime)> callBack);
  void AddCurrentTimeTemp(int hour) { lastUpdateTime_ = lastUpdateTime_.AddHours(hour); }

  Signal<> OnGameTimeTick;

  void OnCreated() override;
  void OnFrame() override;
  void OnPaused(bool paused) override;

 private:
  void Anchor(TimeProvider provider, DateTime now, const std::function<void(TimeProvider, DateTime)>& callBack);

  DateTime lastUpdateTime_;
  double lastUpdateAt_ = 0, nextTick_ = 0;  // in real seconds since the start of the program
};
