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
#include "rewards/Money.h"
#include "rewards/PayOut.h"
#include "shell/EventController.h"
#include "shell/NetworkManager.h"
#include "shell/ResourcesManager.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "shell/TimeManager.h"

namespace {

constexpr int PhotoQuality = 20;

void CountAsJoined(const Tovani::KIV::DB::Contest& contest) {
  UserData& player = Player();
  if (contest.IsFashionContest()) player.SetJoinedFashionChallengeCount(player.JoinedFashionChallengeCount() + 1);
  if (contest.IsMakeupContest()) player.SetJoinedMakeupChallengeCount(player.JoinedMakeupChallengeCount() + 1);
  if (contest.IsDailyContest()) player.SetJoinedDailyChallengeCount(player.JoinedDailyChallengeCount() + 1);
  player.SetWaitingResultChallengeCount(player.WaitingResultChallengeCount() + 1);
}

SubmittedLook KnownOf(const ContestEntityInfo& entry) {
  return {entry.contest_id, entry.rewarded, entry.record_id, entry.image_path, entry.submitted_count, entry.equipment_meta};
}

void Update(ContestEntityInfo& entry, const SubmittedLook& look) {
  entry.record_id = look.server_record_id;
  entry.image_path = look.submitted_path;
  entry.submitted_count = look.submitted_count;
  entry.rewarded |= look.rewarded;  // the server doesn't know what was collected
  entry.equipment_meta = look.meta;
  entry.CompleteDate = TimeManager::Instance()->CurrentTime();
}

void Log(const ContestEntityInfo& entry, EventParameters parameters) {
  parameters.Set("coinsSpentOnChallenge", ToText(entry.CoinSpent));
  parameters.Set("gemsSpentOnChallenge", ToText(entry.GemSpent));
  Service<StatisticsService>()->LogEvent(entry.submitted_count < 2 ? "submitChallenge" : "resubmitChallenge", parameters);
}

}  // namespace

void ContestService::Submit(const Contest& contest, const Texture& photo, std::function<void()> callBack,
                            std::function<void()> onRefused) {
  const auto player = Service<UserDataService>().Get();
  const auto entry = player->GetContestEntityInfo(contest->ContestId);
  const auto worn = CharacterManager::Instance()->GetEquippedItemIds();
  player->LogFirstStat(ToText(StatisticsService::FirstStat::CHALLENGE_SUBMIT_SNAPSHOT), GetCurrentContestParams());
  const auto answered = [=, this](NetworkStatus, const std::string& text) {
    SubmitContestReply reply{.data = KnownOf(*contest->ContestEntityInfo())};  // what the answer leaves out stays as it is
    const JsonText answer(text);
    if (!answer.Root().Read(reply)) return;
    if (!answer.Root()["data"]) answer.Root().Read(reply.data);  // it may stand beside "success", too
    if (ParseInt(reply.success).value_or(0) < 1) return GiveBackFee(contest), onRefused();
    const bool isFirst = Enter(contest, reply.data, worn);
    callBack();
    if (isFirst) GetParticipantReward();
  };
  const SubmitContestRequest look{contest->ContestId, player->UserData->UserId(), player->UserData->DisplayName(),
                                  entry ? entry->record_id : 0, ToJson(ContestEntityEquipmentMeta{worn}),
                                  ToPhotoText(EncodeJpeg(photo.ToPicture(), PhotoQuality)), DateTime::Now().ToIso()};
  NetworkManager::Instance()->GetResponse(look, ToText(contest->ContestId), Weakly(this, answered));
}

void ContestService::GiveBackFee(const Contest& contest) {
  const auto entry = contest->ContestEntityInfo();
  if (entry->submitted_count > 0 || !std::exchange(entry->FeePaid, false)) return;
  Service<UserDataService>()->UpdateContestEntityInfo(entry);
  if (const auto fee = Money(contest->ReqCoin, contest->ReqGem, contest->ReqTicket); !fee.empty())
    PayOut(TransactionPlace::ChallengeFee, fee);
}

void ContestService::TakeOverLooks() {
  std::vector<int> unanswered;
  for (const auto& entry : Player().ContestEntityInfoList)
    if (entry->FeePaid && entry->submitted_count < 1) unanswered.push_back(entry->contest_id);
  if (unanswered.empty()) return;
  ActionGetSubmittedContests(unanswered, Weakly(this, [this](const Contests& contests) {
    for (const auto& contest : contests)
      ActionGetRecord(contest->ContestId, Weakly(this, [=, this](const auto& record) { TakeOver(contest, record.get()); }));
  }));
}

void ContestService::TakeOver(const Contest& contest, const ContestEntityInfo* record) {
  const auto entry = contest->ContestEntityInfo();
  if (entry->submitted_count > 0) return;  // the answer has come after all
  if (record && record->submitted_count > 0) {
    Enter(contest, {.server_record_id = record->record_id, .submitted_path = record->image_path, .submitted_count = record->submitted_count,
                    .meta = record->equipment_meta}, record->equipment_meta.EquippedProducts);
    GetParticipantReward();
    return Service<UserDataService>()->OnPropertyChanged<&UserDataService::SubmittedChallengeCount>();
  }
  if (contest->ResultDate() > TimeManager::Instance()->CurrentTime()) return;
  GiveBackFee(contest);  // she has sent none: the server may have been away until it was too late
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
