#include "contest/DueResults.h"

#include <algorithm>

#include "base/Parse.h"
#include "contest/ContestService.h"
#include "contest/ContestView.h"
#include "inbox/InBoxElementView.h"
#include "inbox/InBoxService.h"
#include "inbox/InboxView.h"
#include "player/UserDataService.h"
#include "player/screens/ProfileView.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shell/TimeManager.h"
#include "startup/Entrance.h"
#include "ui/UIViewController.h"

static const At<GameMoment::GameBegins> moment([] {
  Service<DueResults>() = std::make_shared<DueResults>();
  Service<ContestService>()->TakeOverLooks();
});

DueResults::DueResults() {
  UIViewController& screens = UIViewController::Instance();
  const auto ask = [this](BaseView&) { Ask(); };
  screens.RegisterOnViewOpenCloseAction<ContestView>(this, ask, nullptr);
  screens.RegisterOnViewOpenCloseAction<ProfileView>(this, ask, nullptr);
  screens.RegisterOnViewOpenCloseAction<InboxView>(this, ask, nullptr);
  GameManager::Instance()->AddOnGameTick<&DueResults::OnGameTick>(this);
}

void DueResults::Ask() {
  askedAt_ = TimeManager::Instance()->CurrentTime();
  Service<InBoxService>()->GetResults();
}

void DueResults::OnGameTick() {
  if (IsAnyDue(TimeManager::Instance()->CurrentTime())) Ask();
}

// What a contest's result has to do with is the server's: one that doesn't come is asked for again after a while.
bool DueResults::IsAnyDue(DateTime now) const {
  constexpr int SecondsBetweenQuestions = 60;
  const auto isNews = [&](DateTime date) { return date > askedAt_ && date <= now; };
  const bool mayAskAgain = now >= askedAt_.AddSeconds(SecondsBetweenQuestions);
  return std::ranges::any_of(Player().CareerInfoList, [&](const auto& career) {
    return career->Status == CareerStatus::SUBMITED && isNews(career->ResultDate);
  }) || std::ranges::any_of(Player().ContestEntityInfoList, [&](const auto& entry) {
    const bool isAwaited = entry->submitted_count > 0 && !entry->rewarded && ParseInt(entry->rank).value_or(0) == 0;
    return isAwaited && (isNews(entry->vote_ends_date) || (mayAskAgain && entry->vote_ends_date <= now));
  });
}

std::shared_ptr<InBoxObject> DueResults::Unread(int contestId, int careerId) {
  const auto& inbox = Player().InBoxObjectList;
  const auto letter = std::ranges::find_if(inbox, [&](const auto& message) {
    if (message->InBoxObjectType != InBoxObjectType::CHALLENGE_RESULT || message->IsDeleted || message->IsRead) return false;
    return careerId > 0 ? message->CareerId == careerId : message->ContestEntityInfo && message->ContestEntityInfo->contest_id == contestId;
  });
  return letter == inbox.end() ? nullptr : *letter;
}

bool DueResults::Open(int contestId, int careerId) {
  const auto letter = Unread(contestId, careerId);
  if (letter) InBoxElementViewModel(letter).OnBtnClicked();
  return letter != nullptr;
}
