// A look becomes the player's entry for a stage.
#include "avatar/CharacterManager.h"
#include "challenges/CareerService.h"
#include "contest/WornLook.h"
#include "data/db/Career.h"
#include "engine/data/Texture.h"
#include "engine/loop/TaskPool.h"
#include "player/UserDataService.h"
#include "shell/ResourcesManager.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "shell/TimeManager.h"

using FirstStat = StatisticsService::FirstStat;
using Tovani::KIV::DB::Career;

namespace {

// Where the photo is kept. It stays on this device.
std::string Store(const Career& career, const Texture& photo) {
  const std::string& player = Player().UserId();
  std::string path = Format("users/{0}/{1}/career/{2}.jpg", player.substr(0, 3), player, career.CareerId);
  TaskPool::Shared().Run([path, picture = photo.ToPicture()] { ResourcesManager::CreateMemoryStream(path, EncodeJpeg(picture)); });
  return path;
}

bool CountWhenFirst(const CareerInfo& info) {
  if (CareerService::IsEntered(info)) return false;
  UserData& player = Player();
  player.SetSubmittedCareerCount(player.SubmittedCareerCount() + 1);
  player.SetJoinedFashionChallengeCount(player.JoinedFashionChallengeCount() + 1);
  player.SetWaitingResultChallengeCount(player.WaitingResultChallengeCount() + 1);
  return true;
}

}  // namespace

std::string CareerService::PhotoOf(const CareerInfo& info) const {
  const auto career = ResourcesManager::Exists(info.ImagePath) ? nullptr : GetCareer(info.CareerId);
  return career ? career->FashionPath() : info.ImagePath;
}

std::vector<int> CareerService::SubmittedCareerIds() {
  std::vector<int> ids;
  for (const auto& info : Player().CareerInfoList)
    if (info && IsEntered(*info)) ids.push_back(info->CareerId);
  return ids;
}

bool CareerService::Submit(const Career& career, const Texture& photo) {
  const auto info = career.CareerInfo();
  if (info->Status == CareerStatus::SUBMITED && !career.IsWaitingForResult()) CompleteCareer(career);  // of the look before
  const bool isFirst = CountWhenFirst(*info);
  info->Status = CareerStatus::SUBMITED;
  info->CompleteDate = TimeManager::Instance()->CurrentTime();
  info->ResultDate = info->CompleteDate.AddHours(career.ResultTime);
  info->ImagePath = Store(career, photo);
  UpdateWornLook(career);
  KeepSubmittedLook(Format("career_{0}", career.CareerId), CharacterManager::Instance()->GetEquippedItemIds());
  LogSubmission(career);
  if (career.CareerId < Beginnings) UnlockNextCareer(career);
  OnPropertyChanged<&CareerService::CareerListChanged>();
  return isFirst;
}

void CareerService::LogSubmission(const Career& career) {
  const auto reach = [](FirstStat stat) { Service<UserDataService>()->LogFirstStat(ToText(stat)); };
  reach(FirstStat::TUTORIAL_DONE);
  if (career.CareerId == 2) reach(FirstStat::FIRST_LOCAL_CHALLENGE_DONE), reach(FirstStat::TUTORIAL_TWO_PRACTICE);
  Service<StatisticsService>()->LogEvent("LOCAL_CHALLENGE_COMPLETE", {{"id", ToText(career.CareerId)}});
}
