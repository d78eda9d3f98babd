#include "events/films/EndlessVideoService.h"

#include "events/BuyFromEvent.h"
#include "events/films/EndlessVideoTables.h"
#include "events/ladder/LadderTables.h"
#include "rewards/AdMobService.h"
#include "shell/EventFiles.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/TimeManager.h"
#include "startup/Entrance.h"

using namespace Pellida::EndlessVideoEvent;

static const At<GameMoment::PlayerIsKnown> playerIsKnown([] {
  Service<EndlessVideoService>() = std::make_shared<EndlessVideoService>();
  Service<EndlessVideoService>()->Init();
});

namespace {

std::shared_ptr<FilmLadder> LadderOf(const EndlessVideo& reel, const EndlessVideoTables& tables) {
  const auto ladder = ReadLadder<FilmLadder>(
      reel, tables.EndlessVideoContent, tables.Texts, [](const auto& row) { return row.EndlessVideoId; },
      [](const auto& row) { return LadderContent{.Id = row.EndlessVideoContentId, .RequireVideo = row.RequireVideo}; });
  ladder->BGPath = reel.PanelBG(), ladder->IconPath = "icon-filmstrip";
  return ladder;
}

}  // namespace

void EndlessVideoService::Init() {
  using Tag = FirebaseRemoteConfigService::Tag;
  const int version = EventFiles::Version(Tag::EndlessVideo_VERSION, Tag::EndlessVideo_DEBUG_VERSION);
  EventFiles::Fetch<EndlessVideoTables>(FeatureName, version, Weakly(this, [this](std::shared_ptr<EndlessVideoTables> tables) {
    if (!tables) return;
    const auto ladderOf = [&](const EndlessVideo& reel) { return LadderOf(reel, *tables); };
    OfferWithPictures(tables->EndlessVideo, ladderOf, Weakly(this, [this, tables] { SetUp(*tables); }));
  }));
}

// Without a level nobody sees them.
void EndlessVideoService::SetUp(const EndlessVideoTables& tables) {
  CurrentEndlessVideo = nullptr;
  for (const EndlessVideo& reel : tables.EndlessVideo) {
    const bool isCurrent = TimeManager::Instance()->IsBetween(reel.StartTime, reel.EndTime);
    if (isCurrent && !CurrentEndlessVideo) CurrentEndlessVideo = LadderOf(reel, tables);
    else if (!isCurrent && Player().EndlessVideo.contains(ToText(reel.EndlessVideoId))) LadderOf(reel, tables)->GiveWhatWasPaidFor();
  }
  const auto level = LadderSetting(tables.EndlessVideoConfig, EndlessVideoConfigTag::UnlockLevel);
  coolDown_ = LadderSetting(tables.EndlessVideoConfig, EndlessVideoConfigTag::Cooldown).value_or(0);
  if (!level || !CurrentEndlessVideo || CurrentEndlessVideo->ContentList.empty()) return;
  unlockLevel_ = *level;
  CurrentEndlessVideo->Begin();
  Follow<&UserData::UserLevel>(Player(), [this] { if (!isEnable_) TryEnableFeature(); });
}

bool EndlessVideoService::TryEnableFeature() {
  isEnable_ = CurrentEndlessVideo && Player().UserLevel() >= unlockLevel_;
  OnPropertyChanged<&EndlessVideoService::IsEnable>();
  return isEnable_;
}

TimeSpan EndlessVideoService::TimeToNextFilm() const { return LastWatch.AddSeconds(coolDown_) - TimeManager::Instance()->CurrentTime(); }

bool EndlessVideoService::CanWatch() const {
  const auto films = Service<AdMobService>().Get();
  return IsCheating() || (films && films->CanShowRewardAd());
}

void EndlessVideoService::Watch(int level, std::function<void()> onWatched) {
  const std::function<void()> noteTime = Weakly(this, [this] { LastWatch = TimeManager::Instance()->CurrentTime(); });
  const auto watched = [=, ladder = CurrentEndlessVideo, onWatched = std::move(onWatched)] {
    ladder->Unlock(level);
    noteTime();
    onWatched();
  };
  if (IsCheating()) watched();
  else Service<AdMobService>()->ShowRewardedAd(watched);
}
