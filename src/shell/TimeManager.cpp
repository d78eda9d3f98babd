#include "shell/TimeManager.h"

#include "engine/loop/Engine.h"
#include "shell/BuildManager.h"
#include "shell/NetworkManager.h"

namespace {

constexpr double Interval = 1;

double RealSeconds() { return Engine::Instance().Time.real; }

}  // namespace

void TimeManager::OnCreated() {
  if (!BecomeInstance()) return;
  PrimaryTimeProvider = BuildManager::Info().PrimaryTimeProvider;
  nextTick_ = RealSeconds();  // after a restart the program has been running for a while
}

void TimeManager::OnFrame() {
  if (RealSeconds() < nextTick_) return;
  OnGameTimeTick.Emit();
  nextTick_ += Interval;
}

void TimeManager::OnPaused(bool paused) {
  if (!paused) nextTick_ = RealSeconds();
}

TimeSpan TimeManager::LocalTimeDiff() const { return DateTime::Now().ToLocal().AddMinutes(1) - CurrentTime(); }

void TimeManager::Init(std::function<void(TimeProvider, DateTime)> callBack) {
  if (PrimaryTimeProvider == ::PrimaryTimeProvider::LOCAL_TIME_ONLY) return Anchor(TimeProvider::LOCAL, DateTime::Now(), callBack);
  const bool localToo = PrimaryTimeProvider == ::PrimaryTimeProvider::NETWORK_OR_LOCAL;
  NetworkManager::Instance()->AskFromTime(Weakly(this, [this, localToo, callBack](NetworkStatus status, DateTime time) {
    if (status == NetworkStatus::SUCCESS) return Anchor(TimeProvider::NETWORK, time, callBack);
    if (localToo) return Anchor(TimeProvider::LOCAL, DateTime::Now(), callBack);
    CurrentTimeProvider = TimeProvider::NONE;
    if (callBack) callBack(TimeProvider::NONE, DateTime::Min());
  }));
}

// The schedule goes on from the present second, so the clock neither runs ahead by the time that the program has already run
// nor ticks each frame to catch up.
void TimeManager::Anchor(TimeProvider provider, DateTime now, const std::function<void(TimeProvider, DateTime)>& callBack) {
  CurrentTimeProvider = provider;
  if (callBack) callBack(provider, now);
  nextTick_ = lastUpdateAt_ = RealSeconds();
  lastUpdateTime_ = now;
}
