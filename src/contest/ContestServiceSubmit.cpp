// A look becomes the player's entry in a contest.
#include "avatar/CharacterManager.h"
#include "base/Json.h"
#include "contest/ContestService.h"
#include "contest/ParticipantReward.h"
#include "contest/WornLook.h"
#include "data/db/Contest.h"
#include "engine/data/Texture.h"
#include "messages/PhotoText.h"
#include "player/UserDataService.h"
#include "shell/EventController.h"
#include "shell/NetworkManager.h"
#include "shell/ResourcesManager.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "shell/TimeManager.h"

namespace {

constexpr int PhotoQuality = 20;

void CountAsJoined(const Tovani::KIV::DB::Contest& contest) {
  UserData& player = *Service<UserDataService>()->UserData;
  if (contest.IsFashionContest()) player.SetJoinedFashionChallengeCount(player.JoinedFashionChallengeCount() + 1);
  if (contest.IsMakeupContest()) player.SetJoinedMakeupChallengeCount(player.JoinedMakeupChallengeCount() + 1);
  if (contest.IsDailyContest()) player.SetJoinedDailyChallengeCount(player.JoinedDailyChallengeCount() + 1);
  player.SetWaitingResultChallengeCount(player.WaitingResultChallengeCount() + 1);
}

void Update(ContestEntityInfo& entry, const SubmittedLook& look) {
  entry.record_id = look.server_record_id;
  entry.image_path = look.submitted_path;
  entry.submitted_count = look.submitted_count;
  entry.rewarded = look.rewarded;
  entry.equipment_meta = look.meta;
  entry.CompleteDate = TimeManager::Instance()->CurrentTime();
}

void Log(const ContestEntityInfo& entry, EventParameters parameters) {
  parameters.Set("coinsSpentOnChallenge", ToText(entry.CoinSpent));
  parameters.Set("gemsSpentOnChallenge", ToText(entry.GemSpent));
  Service<StatisticsService>()->LogEvent(entry.submitted_count < 2 ? "submitChallenge" : "resubmitChallenge", parameters);
}

}  // namespace

void ContestService::Submit(const Contest& contest, const Texture& photo, std::function<void(bool)> callBack) {
  const auto player = Service<UserDataService>().Get();
  const auto entry = player->GetContestEntityInfo(contest->ContestId);
  const auto worn = CharacterManager::Instance()->GetEquippedItemIds();
  player->LogFirstStat(ToText(StatisticsService::FirstStat::CHALLENGE_SUBMIT_SNAPSHOT), GetCurrentContestParams());
  const auto answered = [=, this](NetworkStatus, const std::string& text) {
    SubmitContestReply reply;
    if (!JsonText(text).Root().Read(reply) || ParseInt(reply.success).value_or(0) < 1) return;
    const bool isFirst = Enter(contest, reply.data, worn);
    callBack(isFirst);
    if (isFirst) GetParticipantReward();
  };
  const SubmitContestRequest look{contest->ContestId, player->UserData->UserId(), player->UserData->DisplayName(),
                                  entry ? entry->record_id : 0, ToJson(ContestEntityEquipmentMeta{worn}),
                                  ToPhotoText(EncodeJpeg(photo.ToPicture(), PhotoQuality)), DateTime::Now().ToIso()};
  NetworkManager::Instance()->GetResponse(look, ToText(contest->ContestId), Weakly(this, answered));
}

bool ContestService::Enter(const Contest& contest, const SubmittedLook& look, const std::vector<int>& worn) {
  const auto entry = contest->ContestEntityInfo();
  const bool isFirst = entry->submitted_count < 1;
  if (isFirst) CountAsJoined(*contest), EventController::Instance().SubmitContest(contest);
  ResourcesManager::Delete(look.submitted_path);  // the photo before this one
  Update(*entry, look);
  Service<UserDataService>()->UpdateContestEntityInfo(entry);
  AddContestInContestWaitingResultList(contest->ContestId);
  KeepSubmittedLook(Format("contest_{0}", contest->ContestId), worn);
  Log(*entry, ParametersOf(*entry));
  return isFirst;
}
